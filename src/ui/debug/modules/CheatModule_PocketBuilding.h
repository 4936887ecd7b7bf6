#pragma once

class CheatManager;
class PocketBuildingActivity;

/// Shows the tower event's numbers, leads to a floor, and begins the event anew.
class CheatModule_PocketBuilding {
 public:
  static void Init(Ref<CheatManager> manager);
  static Ref<PocketBuildingActivity> ActIns();
};
