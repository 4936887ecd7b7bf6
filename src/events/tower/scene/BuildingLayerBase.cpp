/*
 * Sets up a reusable list cell as one floor of the tower. InitCell() turns the list index into a
 * floor number. Init() derives the floor's state from the score, starts the outside skeleton, sets
 * up the gift and requests the room's skeleton. The room arrives through ShowRoom(), which uses
 * the state stored by the latest Init().
 */
#include "events/tower/scene/BuildingLayerBase.h"

#include "config/sheets/events/PocketLayerInfoSheet.h"
#include "content/GameAssetManager.h"
#include "engine/files/text/Text.h"
#include "engine/motion/skeletons/SkeletonImage.h"
#include "events/tower/PocketBuildingActivity.h"
#include "events/tower/PocketBuildingSceneLocator.h"
#include "events/tower/scene/LayerBonus.h"

void BuildingLayerBase::InitCell(int idx) {
  PocketCustomLoopScrollCellBase::InitCell(idx);
  // The list counts from the top, the floors from the bottom: with 30 floors, index 0 becomes
  // floor 29 and index 29 becomes floor 0.
  Init(PocketBuildingSceneLocator::GetService().GetTotalFloorNum() - 1 - idx);
}

void BuildingLayerBase::Init(int index) {
  const auto floor = PocketBuildingActivity::GetLayerConf()->GetPocketLayerInfoData(index);
  if (!floor) return;
  _layerState = PocketBuildingUtil::GetLayerState(
      floor, PocketBuildingActivityEx::GetSceneStepScore(PocketBuildingActivity::ActIns()));
  LayerCommonSpine->Initialise(false);
  LayerCommonSpine->Play(IdleAnimationOf(_layerState), true);
  LayerBonus->Init(_layerState != ELayerState::BuildComplete, floor->BonusRepairGroupId, floor->BonusSkin);
  if (_room != floor->LayerSpineName) LayerFloorSpine->SetEnabled(false);  // hides the old floor's room during loading
  // Must be set before the request starts, because the callback compares it with its own copy of
  // the name.
  _room = floor->LayerSpineName;
  GameAssetManager::Instance()->LoadAssetAsync<SkeletonData>(
      Format(SceneSpineAssetDataPath, _room), [cell = Ref(this), room = _room](Asset<SkeletonData> data) {
        if (cell && cell->_room == room) cell->ShowRoom(std::move(data));  // otherwise the cell now shows another floor
      });
}

void BuildingLayerBase::ShowRoom(Asset<SkeletonData> room) {
  // If loading fails, a newly requested room stays hidden, since Init() has disabled its skeleton.
  if (!room) return;
  LayerFloorSpine->SetData(std::move(room));
  LayerFloorSpine->Initialise(false);
  LayerFloorSpine->SetEnabled(true);
  SetSpineIdleState(IdleAnimationOf(_layerState));  // restarts both skeletons, so that they are in sync
}

bool BuildingLayerBase::IsRoomShown() const { return LayerFloorSpine->Enabled() && LayerFloorSpine->IsInitialised(); }

std::string BuildingLayerBase::IdleAnimationOf(ELayerState state) {
  // The animation names count from 1: state value 0 gives "idle1".
  return Format("idle{0}", static_cast<int>(state) + 1);
}

void BuildingLayerBase::SetSpineIdleState(const std::string& stateName) {
  for (const auto& skeleton : {LayerCommonSpine, LayerFloorSpine}) skeleton->Play(stateName, true);
}

void BuildingLayerBase::SetSpineConvState(const std::string& convertState, const std::string& toIdleState) {
  for (const auto& skeleton : {LayerCommonSpine, LayerFloorSpine}) {
    skeleton->Play(convertState, false);
    skeleton->Queue(toIdleState, true);
  }
}
