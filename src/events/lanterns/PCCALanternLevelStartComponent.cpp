#include "events/lanterns/PCCALanternLevelStartComponent.h"

#include "config/sheets/items/BonusItemInfoSheet.h"
#include "engine/motion/Animator.h"
#include "engine/motion/tweens/Tweens.h"
#include "engine/ui/TextGraphic.h"
#include "events/ActivityManager.h"
#include "events/UnseenPrizeList.h"
#include "ui/panels/PanelPart.h"
#include "ui/panels/PopPanelCSDefine.h"
#include "ui/widgets/PPCWFlyObject.h"
#include "ui/widgets/PPCWSimpleProgressbar.h"

namespace {

int AtLeastOne(int total) { return total == 0 ? 1 : total; }

}  // namespace

PCCALanternLevelStartComponent::PCCALanternLevelStartComponent()
    : EventPendant(ActivityManager::LANTERN, PopPanelCSDefine::PLanternMain) {}

void PCCALanternLevelStartComponent::Init() {
  EventPendant::Init();
  if (ComponentData)
    ShowProgress(static_cast<float>(ComponentData->Progress), AtLeastOne(ComponentData->ProgressTotal));
}

void PCCALanternLevelStartComponent::ShowProgress(float progress, int total) {
  _shownProgress = progress;
  Progressbar->SetProgress(progress / static_cast<float>(total));
  PanelPart::ShowText(Progressbar->ProgressText, "UI_Common_Of", static_cast<int>(progress), total);
}

Tween PCCALanternLevelStartComponent::Fill(int from, int to, int total, float seconds) {
  ShowProgress(static_cast<float>(from), total);
  return tweens::Change(
      Object(), [bar = this] { return bar->_shownProgress; },
      [bar = this, total](float progress) { bar->ShowProgress(progress, total); }, static_cast<float>(to), seconds);
}

void PCCALanternLevelStartComponent::OnSettleAnim(Ref<Transform> giftNode) {
  if (!ComponentData) return;
  const int total = AtLeastOne(ComponentData->ProgressTotal);
  if (!ComponentData->IsStageUp) {
    Fill(ComponentData->Progress, ComponentData->ToProgress, total, ProgressAnimDuration);
    return;
  }
  GiftNode->SetParent(giftNode->Object(), Keep::World);
  if (const auto flight = Object()->Get<PPCWFlyObject>()) {
    flight->FlyTarget = giftNode;
    flight->FlyAction(GiftNode->GetTransform(), 0);
  }
  Fill(ComponentData->Progress, total, total, ProgressAnimDuration / 2)
      .WhenComplete({this, &PCCALanternLevelStartComponent::OpenGiftAndShowNextStage});
}

/// Removes the gift from the unseen prizes, because the player has seen it on this panel.
void PCCALanternLevelStartComponent::OnClose() {
  if (ComponentData && !ComponentData->LevelSuccBonus.empty())
    UnseenPrizeList::Remove(ComponentData->LevelSuccBonus.front()->BonusId);
}

void PCCALanternLevelStartComponent::OpenGiftAndShowNextStage() {
  if (GiftNode) GiftNode->SetActive(true);  // PPCWFlyObject hides the gift at the end of its flight
  if (const auto gift = GiftNode ? GiftNode->FindInTree<Animator>() : nullptr) gift->PlayState(GiftAnimName);
  Fill(0, ComponentData->ToProgress, AtLeastOne(ComponentData->ToProgressTotal), ProgressAnimDuration / 2);
}
