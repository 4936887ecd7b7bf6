#pragma once
#include "events/tower/IPocketBuildingScene.h"

class ScenePerspectiveElementGroup;

/// Creates the scenery beside the floors near the current one, and destroys it when they are out of range. The top
/// edges of BackgroundRoot and ForegroundRoot must be at the top edge of the scroll view's parent.
class ScenePerspectiveElementManager : public Component, public IPocketMoveWithScrollService {
 public:
  ScenePerspectiveElementManager();
  ~ScenePerspectiveElementManager() override;
  void Init() override;
  void DeInit() override;
  /// Shows the scenery of the floors near the visible ones. The scenery around the tower's top has a floor number of
  /// its own, one above the last floor.
  void OnScroll(int firstIndex, float firstOffset, float elementSize) override;

  Ref<SceneObject> BackgroundRoot;
  Ref<SceneObject> ForegroundRoot;
  float TimeOutLimit = 2;  // seconds until the elements of a floor that is out of range are destroyed
  int AllowLayersOneSideOffset = 5;

 protected:
  void OnFrame() override;
  void OnDestroyed() override { DeInit(); }

 private:
  Table<int, std::unique_ptr<ScenePerspectiveElementGroup>> _scenePeGroups;
  std::vector<int> _recycleList;  // only used by OnFrame(); a member so that its memory is reused
};
