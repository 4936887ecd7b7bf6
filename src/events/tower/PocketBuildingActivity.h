#pragma once
#include "events/ActivityManager.h"

/// The tower event. The factory makes none, so it never runs.
class PocketBuildingActivity : public ActivityBase {
 public:
  PROPERTY static Ref<PocketBuildingActivity> ActIns() {
    return ActivityManager::Instance()->GetActivity<PocketBuildingActivity>(ActivityManager::POCKET_BUILDING);
  }
};

/// Its numbers, also for who has no event.
class PocketBuildingActivityEx {
 public:
  // TODO: from the event's saved record.
  static int GetStepScore(Ref<PocketBuildingActivity>) { return 0; }
  static int GetSceneStepScore(Ref<PocketBuildingActivity>) { return 0; }
  static int GetSceneLastFloor(Ref<PocketBuildingActivity>) { return 0; }
  static std::string GetDataInfo(Ref<PocketBuildingActivity>) { return ""; }
};
