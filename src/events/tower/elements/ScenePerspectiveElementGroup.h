#pragma once
#include "config/RowSheet.h"

class PocketSceneElementsInfoData;
class ScenePerspectiveElementBase;

/// What stands around the tower beside one floor.
class ScenePerspectiveElementGroup : public Tracked {
 public:
  /// Loads the elements, or brings them back when they are still there.
  void Init(int layerId, const RowGroup<PocketSceneElementsInfoData>& rows, Ref<SceneObject> backgroundRoot,
            Ref<SceneObject> foregroundRoot);
  /// Beyond the window, from endIndex up to startIndex, they fade where they stand.
  void OnScroll(int firstIndex, float firstOffset, float elementSize, int startIndex, int endIndex);
  PROPERTY bool InUsing() const { return _inUsing; }
  bool UnUsingTimeOutCheckRecycle(float timeOutLimit) const;
  void OnRecycle();
  void CleanChild();

 private:
  void LoadPocketSceneElementAsync(int layerId, Shared<const PocketSceneElementsInfoData> row, Ref<SceneObject> parent);
  void Place(const PocketSceneElementsInfoData& row, Ref<SceneObject> prefab, Ref<SceneObject> parent);

  static constexpr const char* ScenePerspectiveElementFolderPath = "Prefabs/PocketBuilding/PerspectiveElements/";
  static constexpr int NoLayer = std::numeric_limits<int>::min();
  int FromLayerId = NoLayer;
  std::vector<Ref<ScenePerspectiveElementBase>> _elements;
  bool _inUsing = false;
  double _unUsingTimeStamp = 0;
  float _lastCurLayerToTopOffset = 0;
};
