#include "events/tower/scene/PocketSceneBuildingManager.h"

#include "config/sheets/events/PocketLayerInfoSheet.h"
#include "engine/core/time/Clock.h"
#include "events/tower/PocketBuildingActivity.h"
#include "events/tower/PocketBuildingSceneLocator.h"
#include "events/tower/scene/VerticalVirtualCamera.h"
#include "events/tower/scroll/PocketCustomLoopScrollCellBase.h"
#include "events/tower/scroll/PocketCustomVerticalScrollRect.h"

void PocketSceneBuildingManager::Init(VerticalVirtualCamera& virtualCamera) {
  PreloadPocketData();
  InitVerticalScrollBuildings(virtualCamera);
  Init();
  _lastSaveTime = Clock::ExactTime();
  _lastSaveFloor = CurrentFloor;
}

void PocketSceneBuildingManager::PreloadPocketData() {
  TotalCount = static_cast<int>(PocketBuildingActivity::GetLayerConf()->DataArray.size());
  CurrentFloor = Within(PocketBuildingActivityEx::GetSceneLastFloor(PocketBuildingActivity::ActIns()));
}

void PocketSceneBuildingManager::InitVerticalScrollBuildings(VerticalVirtualCamera& virtualCamera) {
  virtualCamera.Init(loopScrollRect);
  loopScrollRect->Init(CellPrefabSource, TotalCount, CurrentFloor, StayCellCount, PreReadItemNum,
                       {&virtualCamera, &VerticalVirtualCamera::DoOutMoveWithScroll});
}

void PocketSceneBuildingManager::Init() { PocketBuildingSceneLocator::GetService().RegisterMoveService(this); }

void PocketSceneBuildingManager::DeInit() { PocketBuildingSceneLocator::GetService().CancelMoveService(this); }

void PocketSceneBuildingManager::OnDestroyed() {
  DeInit();
  if (TotalCount > 0) RecordLastFloor(CurrentFloor);  // 0 if the scene is destroyed before Init()
}

int PocketSceneBuildingManager::Within(int floor) const { return std::clamp(floor, 0, std::max(0, TotalCount - 1)); }

void PocketSceneBuildingManager::RecordLastFloor(int floor) {
  if (const auto tower = PocketBuildingActivity::ActIns()) tower->RecordSceneLastFloor(floor);
}

void PocketSceneBuildingManager::OnScroll(int firstIndex, float, float) {
  CurrentFloor = firstIndex;
  const double now = Clock::ExactTime();
  if (CurrentFloor == _lastSaveFloor || now - _lastSaveTime <= SaveCurFloorDeltaTime) return;
  _lastSaveFloor = CurrentFloor;
  _lastSaveTime = now;
  RecordLastFloor(CurrentFloor);
}

void PocketSceneBuildingManager::JumpToFloor(int floorIndex) {
  const int floor = Within(floorIndex);
  loopScrollRect->SetCellCenter(floor);
  loopScrollRect->NotifyMove();
  RecordLastFloor(floor);
}

void PocketSceneBuildingManager::ScrollToFloor(int floorIndex, float time, Callback<void()> endAction) {
  if (time <= 0) return JumpToFloor(floorIndex);
  const int floor = Within(floorIndex);
  loopScrollRect->ScrollToCellFromEnd(floor, time, std::move(endAction));
  RecordLastFloor(floor);
}
