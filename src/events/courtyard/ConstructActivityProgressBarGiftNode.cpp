#include "events/courtyard/ConstructActivityProgressBarGiftNode.h"

#include "config/ConfManager.h"
#include "config/sheets/items/BonusItemInfoSheet.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Control.h"
#include "engine/ui/Image.h"
#include "engine/ui/TextGraphic.h"
#include "events/widgets/ActAnimCallBackHelper.h"
#include "ui/widgets/UIWidgetHelper.h"

void ConstructActivityProgressBarGiftPreviewItem::Init(Shared<const BonusItemInfoData> line) {
  const bool isShown = line && line->BonusId > 0 && line->Quantity > 0;
  Object()->SetActive(isShown);
  if (!isShown) return;
  UIWidgetHelper::InitItemIconShow(ItemIcon, ItemCount, line->ItemId, line->Quantity);
  ItemCount->Object()->SetActive(!ItemCount->Text().empty());
}

Shared<const ItemBaseInfoSheet> ConstructActivityProgressBarGiftPreviewItem::ItemSheet() {
  return ConfManager::Instance()->LoadItemBaseInfoSheet();
}

Shared<const BonusItemInfoSheet> ConstructActivityProgressBarGiftNode::BonusItemInfo() {
  return ConfManager::Instance()->LoadBonusItemInfoSheet();
}

void ConstructActivityProgressBarGiftNode::Init(std::optional<int> bonusId, Callback<bool(int)> isSpecialItem) {
  _doNotShow = !bonusId;
  if (_doNotShow) ShowGift(false);
  HidePreview();
  if (const auto shown = LayoutTransform ? LayoutTransform->Object() : nullptr)
    for (int at = shown->ChildCount() - 1; at >= 0; --at) shown->Child(at)->Destroy();
  const auto lines = bonusId ? BonusItemInfo()->GetBonusItemInfoDataList(*bonusId) : nullptr;
  if (!lines) return;
  for (const auto& line : *lines) {
    if (line->ItemId <= 0 || line->Quantity <= 0) continue;
    const auto& prefab =
        isSpecialItem && isSpecialItem(line->ItemId) ? SpecialPreviewItemPrefab : NormalPreviewItemPrefab;
    prefab->Copy(LayoutTransform->Object())->Get<ConstructActivityProgressBarGiftPreviewItem>()->Init(line);
  }
}

void ConstructActivityProgressBarGiftNode::SetGiftStatus(bool isShown, Callback<void()> hideAll) {
  if (_doNotShow) return;
  ShowGift(isShown);
  if (!isShown || !GiftPreviewButton) return;
  GiftPreviewButton->Clicked.RemoveAddedListeners();
  GiftPreviewButton->Clicked.Add([node = this, hideAll] { node->ShowPreview(hideAll); });
}

void ConstructActivityProgressBarGiftNode::ShowPreview(const Callback<void()>& hideAll) {
  hideAll();
  PreviewRootNode->SetActive(true);
  if (NodeAnimator) NodeAnimator->PlayState(PeekStateName);
  WwiseAudioManager::Instance()->PostEvent(GiftBoxShakeHitEvent);
}

void ConstructActivityProgressBarGiftNode::ShowGift(bool isShown) { Object()->SetActive(isShown); }

void ConstructActivityProgressBarGiftNode::HidePreview() {
  if (PreviewRootNode) PreviewRootNode->SetActive(false);
}

void ConstructActivityProgressBarGiftNode::Open(Callback<void()> onComplete) {
  const auto moments = NodeAnimator ? NodeAnimator->Object()->Get<ActAnimCallBackHelper>() : nullptr;
  if (!moments) return onComplete();
  moments->AddCallback([node = this, onComplete] {
    node->ShowGift(false);
    onComplete();
  });
  NodeAnimator->PlayState(OpenStateName);
}
