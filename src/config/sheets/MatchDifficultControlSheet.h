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

/// Chances that a level helps the player with special pieces. They depend on the player's type and on the number of
/// failed attempts.
class MatchDifficultControlSheet
    : public KeyedSheet<MatchDifficultControlData,
                        JoinedKey<&MatchDifficultControlData::PlayType, &MatchDifficultControlData::FailTime>> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Match/MatchDifficultControl";
  MatchDifficultControlSheet() : KeyedSheet(CONFIG_PATH, 4) {}

  /// Returns the row with exactly these values, or null.
  Shared<const MatchDifficultControlData> GetMatchDifficultControlData(int PlayType, int FailTime) const;
  /// Returns the row for this number of failed attempts. If there is none, returns the player type's row with the
  /// highest number.
  Shared<const MatchDifficultControlData> GetDifficultControlConfig(int playerType, int failTime) const;
};
