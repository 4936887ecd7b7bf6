/*
 * Sizes a list to the number of configured floors and fills its cells on demand. UiStart() sets
 * the count and scrolls to the floor that GetSceneLastFloor() returns. The list then calls
 * ScrollCellIndex() with a floor index, and the cell looks up the icon of the floor's repair group
 * and resets its button.
 */
#include "events/tower/panels/PPCASPocketCollect.h"

#include "config/sheets/events/PocketLayerInfoSheet.h"
#include "config/sheets/home/RepairGroupInfoSheet.h"
#include "engine/ui/Control.h"
#include "engine/ui/EndlessList.h"
#include "engine/ui/Image.h"
#include "events/tower/PocketBuildingActivity.h"

namespace PocketBuilding {

void PPCASPocketCollect::UiStart() {
  PopPanelPureCSBase::UiStart();
  // Set before the reload, so that the list knows its length when it scrolls.
  LoopScrollRect->SetTotalCount(static_cast<int>(PocketBuildingActivity::GetLayerConf()->DataArray.size()));
  LoopScrollRect->ReloadAndScrollTo(PocketBuildingActivityEx::GetSceneLastFloor(PocketBuildingActivity::ActIns()));
}

void PPCWPocketCollectingCell::ScrollCellIndex(int idx) {
  const auto floor = PocketBuildingActivity::GetLayerConf()->GetPocketLayerInfoData(idx);
  // Without data for this floor, the cell keeps what it showed before.
  if (!floor) return;
  const auto group = PocketBuildingActivity::GetRepairGroupInfo(floor->BonusRepairGroupId);
  if (CollectingDecIcon) LoadFacilityStyleSpriteAsync(group ? group->GroupIcon : "", CollectingDecIcon);
  AddApplyButtonAction(ClickButton,
                       PocketBuildingUtil::GetLayerState(
                           floor, PocketBuildingActivityEx::GetSceneStepScore(PocketBuildingActivity::ActIns())));
}

/// Removes the button's listeners: a tap does nothing, whatever the floor's state.
void PPCWPocketCollectingCell::AddApplyButtonAction(Ref<Button> button, ELayerState) {
  if (button) button->Clicked.RemoveAddedListeners();
}

void PPCWPocketCollectingCell::LoadFacilityStyleSpriteAsync(const std::string& styleConfigIcon, Ref<Image> image) {
  _icon.LoadInto(image, styleConfigIcon);
}

}  // namespace PocketBuilding
