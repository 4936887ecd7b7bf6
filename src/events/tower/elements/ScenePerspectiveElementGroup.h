#pragma once
#include "config/RowSheet.h"

class PocketSceneElementsInfoData;
class ScenePerspectiveElementBase;

/// The scenery beside one floor of the tower.
class ScenePerspectiveElementGroup : public Tracked {
 public:
  /// Loads the floor's elements. If they still exist, fades them in again instead.
  void Init(int layerId, const RowGroup<PocketSceneElementsInfoData>& rows, Ref<SceneObject> backgroundRoot,
            Ref<SceneObject> foregroundRoot);
  /// Moves the elements. Fades them out if their floor is out of range: above `startIndex` or below `endIndex`.
  void OnScroll(int firstIndex, float firstOffset, float elementSize, int startIndex, int endIndex);
  PROPERTY bool InUsing() const { return _inUsing; }
  /// Returns true if the group was out of range for more than `timeOutLimit` seconds. Recycles nothing.
  bool UnUsingTimeOutCheckRecycle(float timeOutLimit) const;
  void OnRecycle();
  /// Destroys all elements of the group.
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
