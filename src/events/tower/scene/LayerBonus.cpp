/*
 * Shows, previews and opens a floor's gift. Init() resets the reused component and shows the box
 * if a gift is due; a tap then calls ShowPreview(). Open() stores its callback until the
 * animation's helper calls FinishOpening(), which hides the gift and then runs the stored
 * callbacks.
 */
#include "events/tower/scene/LayerBonus.h"

#include "config/sheets/home/RepairGroupInfoSheet.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Control.h"
#include "engine/ui/Image.h"
#include "events/tower/PocketBuildingActivity.h"
#include "events/widgets/ActAnimCallBackHelper.h"

void LayerBonus::Init(bool needBonus, const std::string& layerBonusFacilityGroupId, int layerInfoBonusSkin) {
  if (!_whenOpened.empty()) FinishOpening();  // the cell is reused for another floor before the gift has opened
  HideBonus();
  if (!needBonus) return;
  StaggingGo->SetActive(true);
  BonusNode->Object()->SetActive(true);
  // Skin numbers outside the list are limited to it: with 3 skins, 7 shows index 2 and -1 shows
  // index 0.
  if (!GiftSkins.empty())
    BonusNode->SetSprite(GiftSkins[std::clamp(layerInfoBonusSkin, 0, static_cast<int>(GiftSkins.size()) - 1)]);
  const auto group = PocketBuildingActivity::GetRepairGroupInfo(layerBonusFacilityGroupId);
  LoadFacilityStyleSpriteAsync(group ? group->GroupIcon : "", ItemIcon);
  // Otherwise each reuse would add a listener, and one tap would run ShowPreview() several times.
  GiftPreviewButton->Clicked.RemoveAddedListeners();
  GiftPreviewButton->Clicked.Add({this, &LayerBonus::ShowPreview});
}

void LayerBonus::ShowPreview() {
  HidePreview();
  PreviewRootNode->SetActive(true);  // was hidden before, so its appear animation starts again
  if (NodeAnimator) NodeAnimator->PlayState(PeekStateName);
  WwiseAudioManager::Instance()->PostEvent(GiftBoxShakeHitEvent);
}

void LayerBonus::Open(Callback<void()> onOpened) {
  const auto moments = NodeAnimator ? NodeAnimator->Object()->Get<ActAnimCallBackHelper>() : nullptr;
  // Without the helper, nothing would report the end of the animation, so the callback runs at
  // once.
  if (!moments) return onOpened();
  _whenOpened.push_back(std::move(onOpened));
  moments->RemoveCallbackKey(ActAnimCallBackHelper::DefaultKey);
  moments->AddCallback({this, &LayerBonus::FinishOpening});
  NodeAnimator->PlayState(OpenStateName);
}

void LayerBonus::FinishOpening() {
  HideBonus();
  // The list is emptied first, so a callback can call Open() again without changing the list of
  // this loop.
  for (const auto& call : std::exchange(_whenOpened, {})) call();
}

void LayerBonus::HidePreview() { PreviewRootNode->SetActive(false); }

void LayerBonus::HideBonus() {
  HidePreview();
  StaggingGo->SetActive(false);
  BonusNode->Object()->SetActive(false);
}

void LayerBonus::LoadFacilityStyleSpriteAsync(const std::string& styleConfigIcon, Ref<Image> image) {
  _icon.LoadInto(image, styleConfigIcon);
}
