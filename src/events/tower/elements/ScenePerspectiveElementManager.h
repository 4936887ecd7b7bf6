#pragma once
#include "events/tower/IPocketBuildingScene.h"

class ScenePerspectiveElementGroup;

/// Keeps what stands around the tower near the line, by floor. Both roots measure from the same top edge as the scroll
/// view's parent.
class ScenePerspectiveElementManager : public Component, public IPocketMoveWithScrollService {
 public:
  ScenePerspectiveElementManager();
  ~ScenePerspectiveElementManager() override;
  void Init() override;
  void DeInit() override;
  /// The window reaches one above the last floor: there is the tower's crown.
  void OnScroll(int firstIndex, float firstOffset, float elementSize) override;

  Ref<SceneObject> BackgroundRoot;
  Ref<SceneObject> ForegroundRoot;
  float TimeOutLimit = 2;  // seconds that a floor outside the window keeps its elements
  int AllowLayersOneSideOffset = 5;

 protected:
  void OnFrame() override;
  void OnDestroyed() override { DeInit(); }

 private:
  Table<int, std::unique_ptr<ScenePerspectiveElementGroup>> _scenePeGroups;
  std::vector<int> _recycleList;  // kept, for it is needed every frame
};
