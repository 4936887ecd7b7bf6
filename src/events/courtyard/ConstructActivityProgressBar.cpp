#include "events/courtyard/ConstructActivityProgressBar.h"

#include "content/scripts/LuaManager.h"
#include "engine/motion/tweens/Tweens.h"
#include "engine/ui/Slider.h"
#include "events/courtyard/ConstructActivityProgressBarGiftNode.h"

using Tessel::Lua::LuaManager;

void ConstructActivityProgressBar::Init(int openedGiftCount, const std::vector<int>& giftBonusIds, float startPosition,
                                        Callback<bool(int)> isSpecialItem) {
  SetProgress(startPosition, true);
  SetGiftPeekNodes(giftBonusIds, openedGiftCount, isSpecialItem);
}

void ConstructActivityProgressBar::SetGiftPeekNodes(const std::vector<int>& giftBonusIds, int openedCount,
                                                    Callback<bool(int)> isSpecialItem) {
  const Callback<void()> hideAll = [bar = this] {
    for (const auto& node : bar->GiftNode)
      if (node) node->HidePreview();
  };
  for (int at = 0; at < std::ssize(GiftNode); ++at) {
    if (!GiftNode[at]) continue;
    GiftNode[at]->Init(at < std::ssize(giftBonusIds) ? std::optional(giftBonusIds[at]) : std::nullopt, isSpecialItem);
    GiftNode[at]->SetGiftStatus(at >= openedCount, hideAll);
  }
}

void ConstructActivityProgressBar::SetProgress(float position, bool immediately, Callback<void()> onComplete) {
  _targetProgress = position;
  if (!Progressbar || immediately) {
    if (Progressbar) Progressbar->SetShare(position);
    return onComplete();
  }
  _heldLock = Object()->Name();
  LuaManager::LockUI(*_heldLock);
  WwiseAudioManager::Instance()->PostEvent(MoveProgressBarEvent);
  tweens::Change(
      Object(), [bar = this] { return bar->Progressbar->Share(); },
      [bar = this](float share) { bar->Progressbar->SetShare(share); }, std::clamp(position, 0.0f, 1.0f), SmoothTime)
      .WhenComplete([bar = Ref(this), onComplete] {
        if (bar) bar->ReleaseUiLock();
        onComplete();
      });
}

void ConstructActivityProgressBar::MoveProcess(float position, Callback<void()> onComplete) {
  SetProgress(position, false, std::move(onComplete));
}

void ConstructActivityProgressBar::MoveProcess(float position, int giftIndex, Callback<void()> onComplete) {
  SetProgress(position, false, [bar = this, giftIndex, onComplete] {
    const bool hasGift = giftIndex >= 0 && giftIndex < std::ssize(bar->GiftNode) && bar->GiftNode[giftIndex];
    if (hasGift) return bar->GiftNode[giftIndex]->Open(onComplete);
    onComplete();
  });
}

void ConstructActivityProgressBar::ReleaseUiLock() {
  if (_heldLock) LuaManager::UnLockUI(*std::exchange(_heldLock, {}));
}

void ConstructActivityProgressBar::OnDestroyed() { ReleaseUiLock(); }
