#pragma once
#include "engine/core/DataAsset.h"

/// Data about a screenplay that is available without loading the screenplay.
class ScreenplayInfo {
 public:
  std::string ScreenplayName;
  std::vector<std::string> ActorNameList;
  std::vector<std::string> MoveTargetList;  // where the actors walk; see ConstructUtility::TargetStrToPos
  std::vector<std::string> FacilityList;    // facilities whose style the player chooses
  std::string Condition;  // goals that the player must have completed, because the dialogue refers to them
};

class ScreenplayInfoList : public DataAsset {
 public:
  std::vector<ScreenplayInfo> InfoList;
};
