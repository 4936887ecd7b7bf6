#pragma once
#include "events/ActivityMiscData.h"

/// What the tower event saves. A score counts bricks.
class PocketBuildingData : public IActivityMiscData {
 public:
  static const Shared<PocketBuildingData>& Empty();

  bool HasPlayedOpening = false;
  int StepScore = 0;       // earned
  int LoseTimes = 0;       // since the last win
  int SceneStepScore = 0;  // what the tower has already shown of it
  int LastStayFloor = 0;
  bool HasEnterScene = false;
  bool HasSceneLayerOnceUnlock = false;
  bool HasSceneLayerOnceUnlockWholeFloor = false;
};
