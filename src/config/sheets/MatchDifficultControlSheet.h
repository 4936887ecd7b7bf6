#pragma once
#include "config/RowSheet.h"

class MatchDifficultControlData : public TamberUtils::CSVData {
 public:
  int Id = 0;
  int PlayType = 0;
  int FailTime = 0;
  std::optional<std::vector<int>> Probs;
  int AllProb = 0;
  int AreaProb = 0;
  int LineProb = 0;
  int CrossProb = 0;
};

/// How likely a level helps out with special pieces, by the type of the player and the attempts that failed.
class MatchDifficultControlSheet
    : public KeyedSheet<MatchDifficultControlData,
                        JoinedKey<&MatchDifficultControlData::PlayType, &MatchDifficultControlData::FailTime>> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Match/MatchDifficultControl";
  MatchDifficultControlSheet() : KeyedSheet(CONFIG_PATH, 4) {}

  /// Exactly this row.
  Shared<const MatchDifficultControlData> GetMatchDifficultControlData(int PlayType, int FailTime) const;
  /// The row to play by: a number of failures without one of its own takes that of the most failures.
  Shared<const MatchDifficultControlData> GetDifficultControlConfig(int playerType, int failTime) const;
};
