#pragma once
#include "events/ActivityMiscData.h"

/// Saved data of the tower event. Scores are numbers of bricks.
class PocketBuildingData : public IActivityMiscData {
 public:
  static const Shared<PocketBuildingData>& Empty();

  bool HasPlayedOpening = false;
  int StepScore = 0;       // earned so far
  int LoseTimes = 0;       // lost levels since the last win
  int SceneStepScore = 0;  // the part of StepScore that the tower's scene has already shown
  int LastStayFloor = 0;
  bool HasEnterScene = false;
  bool HasSceneLayerOnceUnlock = false;
  bool HasSceneLayerOnceUnlockWholeFloor = false;
};
