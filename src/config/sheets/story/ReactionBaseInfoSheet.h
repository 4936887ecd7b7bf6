#pragma once
#include "config/RowSheet.h"

class ReactionBaseInfoData : public TamberUtils::CSVData {
 public:
  std::string Condition;         // how the level went
  float Probability = 0;         // in percent
  std::string ScreenplayPrefix;  // a number follows it
  int ScreenplayCount = 0;       // that number stays below this
};

/// What the home plays when the player comes back from a level.
class ReactionBaseInfoSheet : public KeyedSheet<ReactionBaseInfoData, &ReactionBaseInfoData::Condition> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Screenplay/ReactionBaseInfo";
  ReactionBaseInfoSheet() : KeyedSheet(CONFIG_PATH, 16) {}

  Shared<const ReactionBaseInfoData> GetReactionBaseInfoData(const std::string& Condition) const;
};
