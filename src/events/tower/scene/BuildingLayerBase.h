#pragma once
#include "events/tower/PocketBuildingUtil.h"
#include "events/tower/scroll/PocketCustomLoopScrollCellBase.h"

class LayerBonus;
namespace engine {
class SkeletonData;
class SkeletonImage;
}  // namespace engine

/// A floor of the tower. It consists of the outside (the same on all floors), the floor's own room, and the gift for
/// completing the floor.
class BuildingLayerBase : public PocketBuilding::PocketCustomLoopScrollCellBase {
 public:
  void InitCell(int idx) override;
  void Init(int index);
  /// Plays this animation in a loop on both skeletons.
  void SetSpineIdleState(const std::string& stateName);
  /// Plays `convertState` once on both skeletons, then `toIdleState` in a loop.
  void SetSpineConvState(const std::string& convertState, const std::string& toIdleState);
  static std::string IdleAnimationOf(ELayerState state);
  /// True if the room has been loaded and is shown.
  PROPERTY bool IsRoomShown() const;

  static constexpr const char* SceneSpineAssetDataPath =
      "Prefabs/PocketBuilding/LayerAssets/pocket_building_{0}_SkeletonData";
  Ref<::LayerBonus> LayerBonus;
  Ref<SkeletonImage> LayerCommonSpine;
  Ref<SkeletonImage> LayerFloorSpine;

 private:
  void ShowRoom(Asset<SkeletonData> room);

  ELayerState _layerState = ELayerState::UnBuilt;
  std::string _room;  // name of the room that is shown or being loaded
};
