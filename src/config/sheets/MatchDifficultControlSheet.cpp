/*
 * Finds the chances for a player type and a number of failed attempts, first by the exact pair and
 * then by a fallback within the type.
 */
#include "config/sheets/MatchDifficultControlSheet.h"

Shared<const MatchDifficultControlData> MatchDifficultControlSheet::GetMatchDifficultControlData(int PlayType,
                                                                                                 int FailTime) const {
  return Find(PlayType, FailTime);
}

Shared<const MatchDifficultControlData> MatchDifficultControlSheet::GetDifficultControlConfig(int playerType,
                                                                                              int failTime) const {
  if (auto exact = GetMatchDifficultControlData(playerType, failTime)) return exact;
  // With rows for 1, 2 and 5 failures, 7 gives the row for 5, and so does 3, because the fallback
  // doesn't compare with failTime. Stays null if the type has no rows.
  Shared<const MatchDifficultControlData> greatest;
  for (const auto& row : DataArray)
    if (row->PlayType == playerType && (!greatest || row->FailTime > greatest->FailTime)) greatest = row;
  return greatest;
}
