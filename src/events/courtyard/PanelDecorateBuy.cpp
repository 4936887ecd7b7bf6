#include "events/courtyard/PanelDecorateBuy.h"

#include "config/sheets/home/RepairGroupInfoSheet.h"
#include "content/GameAssetManager.h"
#include "engine/ui/TextGraphic.h"
#include "events/ActivityManager.h"
#include "events/courtyard/ConstructActivityProgressBar.h"
#include "services/audio/WwiseAudioManager.h"
#include "ui/panels/MethodWrapper.h"

using EventType = WwiseAudioManager::EventType;

void PanelDecorateBuy::UiInitWithData(const ScriptTable& luaData) {
  DecorationClaimPanel::UiInitWithData(luaData);
  if (!GroupConfig) return;
  ProgressBarPrefab = luaData.Get<std::string>("ProgressBarPrefab");
  if (const auto event = luaData.Get<Ref<ConstructActivityBase>>("Activity")) _activityId = event->ActivityId;
  for (const auto& price : {DecCostTextA, DecCostTextB}) Show(price, GroupConfig->DecCost);
  Show(TotalCoinText, Tokens());
  InitUI(Tokens() >= GroupConfig->DecCost);
  InitActivityProgress();
}

Ref<ConstructActivityBase> PanelDecorateBuy::Activity() const {
  return ActivityManager::Instance()->GetActivity<ConstructActivityBase>(_activityId);
}

int PanelDecorateBuy::Tokens() const { return Activity() ? Activity()->GetTokenValue() : 0; }

void PanelDecorateBuy::InitUI(bool canPay) {
  for (const auto& board : {DecorateBoard, DecIconFrame, LineNode}) SetPressable(board, canPay);
  DecCostTextA->Object()->SetActive(!canPay);
  DecCostTextB->Object()->SetActive(canPay);
}

void PanelDecorateBuy::InitActivityProgress() {
  const auto bar = ProgressBarPrefab.empty() ? nullptr : GameAssetManager::LoadPrefab(ProgressBarPrefab);
  if (!bar) return;
  progressBar = bar->Copy(ProgressNode)->Get<ConstructActivityProgressBar>();
  if (Activity()) Activity()->InitProgressBar(progressBar);
}

void PanelDecorateBuy::DoUiExit(bool, const std::string& outAnim) {
  if (std::exchange(isExiting, true)) return;
  GiveUp();
  PopPanelPureCSBase::DoUiExit(true, outAnim);
  if (Activity()) Activity()->OnBuyDecCancel();
}

void PanelDecorateBuy::OnBtnCancelClicked() { DoUiExit(); }

void PanelDecorateBuy::OnBtnConfirmClicked() {
  if (!GroupConfig || std::exchange(isExiting, true)) return;
  if (Tokens() < GroupConfig->DecCost) {
    GiveUp();
    PopPanelPureCSBase::DoUiExit(true, "");
    if (Activity()) Activity()->OnBuyDecLackOfCoin();
    return;
  }
  Take([this] {
    if (Activity()) progressAction = Activity()->BuyFacilityStyle(GroupConfig->GroupId);
  });
  StartRoutine(PlayDecorateClaimAnim());
  WwiseAudioManager::Instance()->PostEvent(EventType::FurniturePurchse_Comfirm_Xmas);
}

Routine PanelDecorateBuy::PlayDecorateClaimAnim() {
  MethodWrapper::AnimatorPlay(Object(), "Fade");
  co_await Seconds(UIFadeDur);
  WwiseAudioManager::Instance()->PostEvent(EventType::ExtraCoins_Reduce_Xmas);
  co_await Seconds(CoinReduceAnimDur);
  Show(TotalCoinText, Tokens());

  StartPostScreenplay();
  do co_await NextFrame();
  while (IsPostScreenplayOnItsWay());
  ShowFacilities();

  if (progressBar) {
    MethodWrapper::AnimatorPlay(Object(), "ProgressDown");
    co_await Seconds(ProgressStayTime);
  }
  // Without a bar, too: it ends the purchase.
  if (progressAction)
    progressAction(progressBar, {this, &PanelDecorateBuy::EndClaim});
  else
    EndClaim();
  while (IsClaiming()) co_await NextFrame();
  PopPanelPureCSBase::DoUiExit(false, "ExitAfterAnim");
}
