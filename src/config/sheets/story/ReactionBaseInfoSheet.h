#pragma once
#include "config/RowSheet.h"

class ReactionBaseInfoData : public TamberUtils::CSVData {
 public:
  std::string Condition;         // how the level ended
  float Probability = 0;         // in percent
  std::string ScreenplayPrefix;  // name of the screenplays without their number
  int ScreenplayCount = 0;       // the numbers go from 0 to ScreenplayCount - 1
};

/// The screenplays that can follow when the player returns from a level to the home scene.
class ReactionBaseInfoSheet : public KeyedSheet<ReactionBaseInfoData, &ReactionBaseInfoData::Condition> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Screenplay/ReactionBaseInfo";
  ReactionBaseInfoSheet() : KeyedSheet(CONFIG_PATH, 16) {}

  Shared<const ReactionBaseInfoData> GetReactionBaseInfoData(const std::string& Condition) const;
};
