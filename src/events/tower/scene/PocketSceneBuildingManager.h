#pragma once
#include "events/tower/IPocketBuildingScene.h"

class VerticalVirtualCamera;
namespace PocketBuilding {
class PocketCustomLoopScrollCellBase;
class PocketCustomVerticalScrollRect;
}  // namespace PocketBuilding

/// Manages the tower's floors. Saves the current floor, because the next visit starts there.
class PocketSceneBuildingManager : public Component, public IPocketMoveWithScrollService {
 public:
  void Init(VerticalVirtualCamera& virtualCamera);
  /// Loads the number of floors, and the floor where the last visit ended.
  void PreloadPocketData();
  void InitVerticalScrollBuildings(VerticalVirtualCamera& virtualCamera);
  /// Only registers for OnScroll(). The other Init() creates the floors, and calls this function.
  void Init() override;
  void DeInit() override;
  void OnScroll(int firstIndex, float firstOffset, float elementSize) override;
  // Floor numbers that don't exist are clamped to the lowest or highest floor.
  void JumpToFloor(int floorIndex);
  void ScrollToFloor(int floorIndex, float time, Callback<void()> endAction);

  Ref<PocketBuilding::PocketCustomVerticalScrollRect> loopScrollRect;
  Ref<PocketBuilding::PocketCustomLoopScrollCellBase> CellPrefabSource;
  int StayCellCount = 7;
  int PreReadItemNum = 1;
  float SaveCurFloorDeltaTime = 1;
  int TotalCount = 0;
  int CurrentFloor = 0;

 protected:
  void OnDestroyed() override;

 private:
  /// Returns the nearest floor that exists.
  int Within(int floor) const;
  static void RecordLastFloor(int floor);

  double _lastSaveTime = 0;
  int _lastSaveFloor = 0;
};
