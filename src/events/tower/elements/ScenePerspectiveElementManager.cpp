/*
 * Keeps a scenery group for each floor number near the scroll position. OnScroll() creates missing
 * groups, starts those that aren't in use, and then passes the scroll position and the allowed
 * range to every group, including those outside the range. OnFrame() asks each group whether it
 * has been unused for too long and removes those that have.
 */
#include "events/tower/elements/ScenePerspectiveElementManager.h"

#include "config/sheets/events/PocketSceneElementsInfoSheet.h"
#include "events/tower/PocketBuildingActivity.h"
#include "events/tower/PocketBuildingSceneLocator.h"
#include "events/tower/elements/ScenePerspectiveElementGroup.h"

ScenePerspectiveElementManager::ScenePerspectiveElementManager() = default;
ScenePerspectiveElementManager::~ScenePerspectiveElementManager() = default;

void ScenePerspectiveElementManager::Init() { PocketBuildingSceneLocator::GetService().RegisterMoveService(this); }

void ScenePerspectiveElementManager::DeInit() { PocketBuildingSceneLocator::GetService().CancelMoveService(this); }

void ScenePerspectiveElementManager::OnScroll(int firstIndex, float firstOffset, float elementSize) {
  const int total = PocketBuildingSceneLocator::GetService().GetTotalFloorNum();
  // The upper limit is `total`, not `total - 1`, because the scenery around the top has that
  // number. With 30 floors and an offset of 5, index 28 gives floors 30 down to 23.
  const int start = std::clamp(firstIndex + AllowLayersOneSideOffset, 0, total);
  const int end = std::clamp(firstIndex - AllowLayersOneSideOffset, 0, total);
  for (int floor = start; floor >= end; --floor) {
    auto& group = _scenePeGroups[floor];
    if (!group) group = std::make_unique<ScenePerspectiveElementGroup>();
    if (group->InUsing()) continue;
    group->Init(floor, PocketBuildingActivity::GetSceneElementsConf()->GetPocketSceneElementsInfoDataList(floor),
                BackgroundRoot, ForegroundRoot);
  }
  for (auto [floor, group] : _scenePeGroups) group->OnScroll(firstIndex, firstOffset, elementSize, start, end);
}

void ScenePerspectiveElementManager::OnFrame() {
  _recycleList.clear();
  for (auto [floor, group] : _scenePeGroups)
    if (group->UnUsingTimeOutCheckRecycle(TimeOutLimit)) _recycleList.push_back(floor);
  // Removal needs a second pass, because the loop above is still iterating over the table.
  for (const int floor : _recycleList) {
    (*_scenePeGroups.Find(floor))->OnRecycle();
    _scenePeGroups.Remove(floor);
  }
}
