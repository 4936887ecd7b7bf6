#include "config/sheets/MatchDifficultControlSheet.h"

namespace {

std::string KeyFor(int playType, int failTime) { return ToText(playType) + "_" + ToText(failTime); }

}  // namespace

std::string MatchDifficultControlData::Key() const { return KeyFor(PlayType, FailTime); }

Shared<const MatchDifficultControlData> MatchDifficultControlSheet::GetMatchDifficultControlData(int PlayType,
                                                                                                 int FailTime) const {
  return Find(KeyFor(PlayType, FailTime));
}

Shared<const MatchDifficultControlData> MatchDifficultControlSheet::GetDifficultControlConfig(int playerType,
                                                                                              int failTime) const {
  if (auto exact = GetMatchDifficultControlData(playerType, failTime)) return exact;
  Shared<const MatchDifficultControlData> greatest;
  for (const auto& row : DataArray)
    if (row->PlayType == playerType && (!greatest || row->FailTime > greatest->FailTime)) greatest = row;
  return greatest;
}
