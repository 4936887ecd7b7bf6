#include "events/courtyard/PopPanelCARecycleCoinBase.h"

#include "config/sheets/items/BonusItemInfoSheet.h"
#include "engine/motion/Animator.h"
#include "engine/ui/Control.h"
#include "engine/ui/TextGraphic.h"
#include "events/ActivityManager.h"
#include "events/courtyard/ConstructConfigurableActivity.h"
#include "events/widgets/ActAnimCallBackHelper.h"

using Tessel::Lua::LuaManager;

void PopPanelCARecycleCoinBase::UiInit(const ScriptTable& luaSelf,
                                       Ref<Tessel::Lua::LuaBehaviourPanelForCS> luaBehaviour) {
  PopPanelPureCSBase::UiInit(luaSelf, luaBehaviour);
  Click(ContinueButton, {this, &PopPanelCARecycleCoinBase::PlayProgressingAnim});
}

void PopPanelCARecycleCoinBase::UiInitWithData(const ScriptTable& luaData) {
  if (!luaData) return Show(CoinValueText, "");
  _applyAction = luaData.Get<Callback<void()>>("onApply");
  _recycleData = luaData.Get<Shared<std::vector<Shared<BonusItemInfoData>>>>("RecycleData");
  Show(CoinValueText, luaData.Get<int>("RecycleFromValue"));
}

/// The back key exchanges the tokens, too. If the player could decline the exchange, this panel would come back after
/// each level, and hold up other events.
void PopPanelCARecycleCoinBase::UiOnBack() { PlayProgressingAnim(); }

void PopPanelCARecycleCoinBase::PlayProgressingAnim() {
  if (std::exchange(_isExchanging, true)) return;
  const auto moments = RootAnimator ? RootAnimator->Object()->Get<ActAnimCallBackHelper>() : nullptr;
  if (!_recycleData || !moments) return ForceExit();
  moments->AddCallback({this, &PopPanelCARecycleCoinBase::EndProgressingAnim});
  RootAnimator->PlayState(AnimRecyclingState);
  PlayRecycleSound();
}

void PopPanelCARecycleCoinBase::EndProgressingAnim() {
  if (!_recycleData) return ForceExit();
  std::exchange(_applyAction, {})();
  ScriptTable data = LuaManager::NewTable();
  data.Set("items", std::exchange(_recycleData, nullptr));
  data.Set("HideItemsOnFinish", true);
  LuaManager::OpenLuaPanel("PanelDayOverBonus2", data);
  WwiseAudioManager::Instance()->PostEvent(WwiseAudioManager::EventType::GiftOpen);
  DoUiExit();
}

void PopPanelCARecycleCoinBase::ForceExit() { DoUiExit(); }

void PPCAConstructRecycleCoin::PlayRecycleSound() {
  WwiseAudioManager::Instance()->PostEvent(ConstructActivityConfiger::GetSoundCoinRecycle());
}

void PPCAConstructRecycleCoin::UiOnExitComplete() {
  PopPanelCARecycleCoinBase::UiOnExitComplete();
  const auto event =
      ActivityManager::Instance()->GetActivity<ConstructConfigurableActivity>(ConstructActivityConfiger::GetActId());
  if (event) event->ProcessScreenplay(false);
}
