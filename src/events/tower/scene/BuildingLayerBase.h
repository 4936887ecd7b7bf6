#pragma once
#include "events/tower/PocketBuildingUtil.h"
#include "events/tower/scroll/PocketCustomLoopScrollCellBase.h"

class LayerBonus;
namespace engine {
class SkeletonData;
class SkeletonImage;
}  // namespace engine

/// A floor of the tower: the shell that all share, its own room, and the gift for who completes it.
class BuildingLayerBase : public PocketBuilding::PocketCustomLoopScrollCellBase {
 public:
  void InitCell(int idx) override;
  void Init(int index);
  /// Both skeletons loop it.
  void SetSpineIdleState(const std::string& stateName);
  /// Both play the one, and then loop the other.
  void SetSpineConvState(const std::string& convertState, const std::string& toIdleState);
  static std::string IdleOf(ELayerState state);
  /// The room is there, and not still being loaded.
  PROPERTY bool IsFurnished() const;

  static constexpr const char* SceneSpineAssetDataPath =
      "Prefabs/PocketBuilding/LayerAssets/pocket_building_{0}_SkeletonData";
  Ref<::LayerBonus> LayerBonus;
  Ref<SkeletonImage> LayerCommonSpine;
  Ref<SkeletonImage> LayerFloorSpine;

 private:
  void Furnish(Asset<SkeletonData> room);

  ELayerState _layerState = ELayerState::UnBuilt;
  std::string _room;  // that it has or waits for
};
