#include "events/courtyard/PanelDecorateBuy.h"

#include "config/sheets/home/RepairGroupInfoSheet.h"
#include "content/GameAssetManager.h"
#include "engine/ui/TextGraphic.h"
#include "events/ActivityManager.h"
#include "events/courtyard/ConstructActivityProgressBar.h"
#include "services/audio/WwiseAudioManager.h"
#include "ui/behaviours/ScreenFitters.h"
#include "ui/panels/MethodWrapper.h"

using EventType = WwiseAudioManager::EventType;

void PanelDecorateBuy::UiInitWithData(const ScriptTable& luaData) {
  DecorationClaimPanel::UiInitWithData(luaData);
  if (!GroupConfig) return;
  ProgressBarPrefab = luaData.Get<std::string>("ProgressBarPrefab");
  for (const auto& price : {DecCostTextA, DecCostTextB}) Show(price, GroupConfig->DecCost);
  Show(TotalCoinText, OwnedTokens());
  // The token counter must be at the same place as on the event's main panel.
  IPhoneXSafeAreaAdaptor::MoveOffNotch(*TotalCoinText->Object()->Parent()->GetTransform());
  InitActivityProgress();
}

void PanelDecorateBuy::InitUI(bool canTake) {
  DecorationClaimPanel::InitUI(canTake);
  MakeConfirmButton(LineNode, canTake);
  DecCostTextA->Object()->SetActive(!canTake);
  DecCostTextB->Object()->SetActive(canTake);
}

Ref<ConstructActivityBase> PanelDecorateBuy::Activity() const {
  return ActivityManager::Instance()->GetActivity<ConstructActivityBase>(ActivityId);
}

int PanelDecorateBuy::OwnedTokens() const { return Activity() ? Activity()->GetTokenValue() : 0; }

void PanelDecorateBuy::InitActivityProgress() {
  const auto bar = ProgressBarPrefab.empty() ? nullptr : GameAssetManager::LoadPrefab(ProgressBarPrefab);
  if (!bar) return;
  progressBar = bar->Copy(ProgressNode)->Get<ConstructActivityProgressBar>();
  if (Activity()) Activity()->InitProgressBar(progressBar);
}

void PanelDecorateBuy::OnCancelled() {
  if (Activity()) Activity()->OnBuyDecCancel();
}

void PanelDecorateBuy::OnCannotClaim() {
  if (Activity()) Activity()->OnBuyDecLackOfCoin();
}

bool PanelDecorateBuy::CanClaim() const { return OwnedTokens() >= GroupConfig->DecCost; }

void PanelDecorateBuy::Claim() {
  if (Activity()) progressAction = Activity()->BuyFacilityStyle(GroupConfig->GroupId);
  DecorationClaimPanel::Claim();
}

void PanelDecorateBuy::ShowBalanceAfterPurchase() {
  WwiseAudioManager::Instance()->PostEvent(EventType::ExtraCoins_Reduce_Xmas);
  After(CoinReduceAnimDur, [this] { Show(TotalCoinText, OwnedTokens()); });
}

void PanelDecorateBuy::ShowGain() {
  if (!progressBar) return ShowProgressAndEndClaim();
  MethodWrapper::AnimatorPlay(Object(), "ProgressDown");
  After(ProgressStayTime, {this, &PanelDecorateBuy::ShowProgressAndEndClaim});
}

/// Calls progressAction even if there is no progress bar, because progressAction also completes the purchase.
void PanelDecorateBuy::ShowProgressAndEndClaim() {
  if (progressAction)
    progressAction(progressBar, {this, &PanelDecorateBuy::EndClaim});
  else
    EndClaim();
}
