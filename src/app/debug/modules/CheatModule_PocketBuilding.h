#pragma once

class CheatManager;
class PocketBuildingActivity;

/// Test tools for the tower event: show its values, jump to a floor, and restart the event.
class CheatModule_PocketBuilding {
 public:
  static void Init(Ref<CheatManager> manager);
  static Ref<PocketBuildingActivity> ActIns();
};
