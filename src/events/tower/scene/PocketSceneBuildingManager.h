#pragma once
#include "events/tower/IPocketBuildingScene.h"

class VerticalVirtualCamera;
namespace PocketBuilding {
class PocketCustomLoopScrollCellBase;
class PocketCustomVerticalScrollRect;
}  // namespace PocketBuilding

/// The floors, and which of them the player looks at: there the next visit begins.
class PocketSceneBuildingManager : public Component, public IPocketMoveWithScrollService {
 public:
  void Init(VerticalVirtualCamera& virtualCamera);
  /// How many floors there are, and where the last visit ended.
  void PreloadPocketData();
  void InitVerticalScrollBuildings(VerticalVirtualCamera& virtualCamera);
  void Init() override;
  void DeInit() override;
  void OnScroll(int firstIndex, float firstOffset, float elementSize) override;
  // Floors outside the tower mean its ends.
  void JumpToFloor(int centerFloorIndex);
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
  int Within(int floor) const;
  static void Record(int floor);

  double _lastSaveTime = 0;
  int _lastSaveFloor = 0;
};
