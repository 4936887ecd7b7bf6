/*
 * Loads, places, scrolls and releases the scenery of one floor at a time. Init() assigns a floor
 * and starts asynchronous loads, and Place() adds each element when its prefab arrives. OnScroll()
 * fades the elements out once the floor leaves the range, but they stay alive so that Init() can
 * reuse them for the same floor. UnUsingTimeOutCheckRecycle() tells when they have been unused for
 * long enough, and OnRecycle() then frees the group for another floor.
 */
#include "events/tower/elements/ScenePerspectiveElementGroup.h"

#include "config/sheets/events/PocketSceneElementsInfoSheet.h"
#include "content/GameAssetManager.h"
#include "engine/core/time/Clock.h"
#include "events/ActivityUtil.h"
#include "events/tower/elements/ScenePerspectiveElementBase.h"

void ScenePerspectiveElementGroup::Init(int layerId, const RowGroup<PocketSceneElementsInfoData>& rows,
                                        Ref<SceneObject> backgroundRoot, Ref<SceneObject> foregroundRoot) {
  _inUsing = true;
  // Elements still loading for this floor aren't in the list yet. They fade in by themselves in
  // Place(), because `_inUsing` is set again.
  if (FromLayerId == layerId) {
    for (const auto& element : _elements) element->ReUseInit(_lastCurLayerToTopOffset);
    return;
  }
  CleanChild();
  // Set before the loads start, because each finished load compares its own floor with this field.
  FromLayerId = layerId;
  if (!rows) return;
  for (const auto& row : *rows)
    LoadPocketSceneElementAsync(layerId, row, row->isInFront ? foregroundRoot : backgroundRoot);
}

void ScenePerspectiveElementGroup::LoadPocketSceneElementAsync(int layerId,
                                                               Shared<const PocketSceneElementsInfoData> row,
                                                               Ref<SceneObject> parent) {
  GameAssetManager::Instance()->LoadAssetAsync<SceneObject>(
      ScenePerspectiveElementFolderPath + row->ElementsType,
      [group = Ref(this), layerId, row, parent](Asset<SceneObject> prefab) {
        // By the time the prefab arrives, the group may be gone or serve another floor, the load
        // may have failed, or the parent may be destroyed. In each case the result is dropped.
        if (group && group->FromLayerId == layerId && prefab && parent) group->Place(*row, prefab.Get(), parent);
      });
}

/// Keeps the elements sorted by speed. Faster ones are closer to the viewer, so they are drawn in front of slower ones.
void ScenePerspectiveElementGroup::Place(const PocketSceneElementsInfoData& row, Ref<SceneObject> prefab,
                                         Ref<SceneObject> parent) {
  // Determined before the copy joins the parent, so that the new element isn't compared with
  // itself. Siblings that aren't scenery elements count as speed 0.
  const int place = ActivityUtil::GetCurrentSiblingIndex<ScenePerspectiveElementBase>(
      parent, [](const auto& sibling) { return sibling ? sibling->PerspectiveSpeed() : 0; },
      [&](float speed) { return speed < row.PersSpeedX; });
  const auto element = prefab->Copy(parent)->Get<ScenePerspectiveElementBase>();
  element->Init(row, _lastCurLayerToTopOffset);
  if (!_inUsing) element->Outing();  // the floor went out of range during loading
  element->Object()->SetIndex(place);
  _elements.push_back(element);
}

void ScenePerspectiveElementGroup::OnScroll(int firstIndex, float firstOffset, float elementSize, int startIndex,
                                            int endIndex) {
  // Indices grow upwards, so `startIndex` is the larger one: with 5 and 2, floors 2 to 5 are in
  // range. Checking `_inUsing` makes this happen once per exit; otherwise each scroll would
  // restart the fade and the timeout.
  if (_inUsing && (FromLayerId > startIndex || FromLayerId < endIndex)) {
    _inUsing = false;
    _unUsingTimeStamp = Clock::ExactTime();
    for (const auto& element : _elements) element->Outing();
  }
  // If floor 5 is first with an offset of -20 and floors are 100 high, floor 3 begins 2 * 100 - 20
  // = 180 below the top edge. This also runs out of range, so elements keep moving while they
  // fade.
  _lastCurLayerToTopOffset = static_cast<float>(firstIndex - FromLayerId) * elementSize + firstOffset;
  for (const auto& element : _elements) element->OnScroll(_lastCurLayerToTopOffset);
}

bool ScenePerspectiveElementGroup::UnUsingTimeOutCheckRecycle(float timeOutLimit) const {
  return !_inUsing && Clock::ExactTime() - _unUsingTimeStamp > timeOutLimit;
}

void ScenePerspectiveElementGroup::OnRecycle() {
  CleanChild();
  // Makes loads that are still running fail their floor check, and makes the next Init() load
  // again even for the same floor.
  FromLayerId = NoLayer;
}

void ScenePerspectiveElementGroup::CleanChild() {
  // The list is emptied before anything is destroyed, and elements that are already gone are
  // skipped.
  for (const auto& element : std::exchange(_elements, {}))
    if (element) element->Object()->Destroy();
}
