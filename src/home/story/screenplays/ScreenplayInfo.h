#pragma once
#include "engine/core/DataAsset.h"

/// What is known of a screenplay before it plays.
class ScreenplayInfo {
 public:
  std::string ScreenplayName;
  std::vector<std::string> ActorNameList;
  std::vector<std::string> MoveTargetList;  // where they walk, as target strings
  std::vector<std::string> FacilityList;    // whose style is chosen
  std::string Condition;                    // goals: what its words take for granted
};

class ScreenplayInfoList : public DataAsset {
 public:
  std::vector<ScreenplayInfo> InfoList;
};
