#include "events/seaside/PPCASublineConstructLife.h"

#include "engine/files/text/Text.h"
#include "engine/motion/tweens/Tweens.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Control.h"
#include "engine/ui/TextGraphic.h"
#include "events/ActivityUtil.h"
#include "events/seaside/SublineConstructAct.h"
#include "framework/clock/TimeUtility.h"

using Tessel::Lua::LuaManager;

Ref<SublineConstructAct> PPCASublineConstructLife::Event() const {
  const auto event = SublineConstructAct::Find(_actId);
  return event && event->SublineConstructActOpen() ? event : nullptr;
}

void PPCASublineConstructLife::UiInitWithData(const ScriptTable& luaData) {
  _isFromStartLevel = luaData.Get<bool>("fromStartLevel");
  _actId = luaData.Get<std::string>(ActivityUtil::LuaTableActIdKey);
  const auto event = Event();
  if (!event) return;
  Show(PriceText, event->BuyLifePrice());
  Click(PayButton, {this, &PPCASublineConstructLife::OnButtonPayClicked});
  Click(AdButton, {this, &PPCASublineConstructLife::OnButtonAdClicked});
  _preLife = event->LifeCount();
  _originLayoutHeight = AdjustLayout->Size().y;
}

void PPCASublineConstructLife::UiStart() { OnLifeChangeInit(_preLife); }

void PPCASublineConstructLife::UiSlowUpdate() {
  const auto event = Event();
  if (!event) return DoUiExit();
  CheckLifeChange();
  Show(RecTimeText, TimeUtilityLua::SecondsToTimeString(std::max(event->LifeRecoverTime(), 0)));
}

bool PPCASublineConstructLife::GetAdBtnState() const { return Event() && Event()->GetLifeAdButtonState(); }

// ---- What it shows

void PPCASublineConstructLife::OnLifeChangeInit(int lifeValue) {
  const bool needsBuy = lifeValue == 0, needsAd = GetAdBtnState();
  for (const auto& [button, isWanted] : {std::pair(PayButton, needsBuy), std::pair(AdButton, needsAd)}) {
    button->Object()->SetActive(isWanted);
    button->Object()->Get<CanvasGroup>()->SetAlpha(isWanted);
  }
  AdjustLayout->SetSize({AdjustLayout->Size().x, needsBuy || needsAd ? _originLayoutHeight : HideBuyLayoutHeight});
  _preLife = lifeValue;
  ShowCount(lifeValue);
}

void PPCASublineConstructLife::ShowCount(float count) {
  _shownLife = count;
  Show(LifeCountText, Format("x{0}", static_cast<int>(count)));
}

void PPCASublineConstructLife::CheckLifeChange() {
  if (const auto event = Event(); event && event->LifeCount() != _preLife) OnLifeChange(event->LifeCount());
}

void PPCASublineConstructLife::OnLifeChange(int lifeValue) {
  const bool needsBuy = lifeValue == 0, needsAd = GetAdBtnState();
  for (Tween& tween : _aliveTweenList) tween.Stop();
  _aliveTweenList.clear();
  FadeButton(PayButton, needsBuy);
  FadeButton(AdButton, needsAd);
  const float height = needsBuy || needsAd ? _originLayoutHeight : HideBuyLayoutHeight;
  _aliveTweenList.push_back(
      tweens::SizeTo(AdjustLayout->Object(), {AdjustLayout->SizeDelta().x, height}, AnimLayoutChangeTransformTime)
          .Delayed(AnimLayoutChangeStartTime));
  _aliveTweenList.push_back(tweens::Change(
                                Object(), [this] { return _shownLife; }, {this, &PPCASublineConstructLife::ShowCount},
                                static_cast<float>(lifeValue), AnimLifeTextChangeTime)
                                .Eased(EaseKind::QuadOut)
                                .Delayed(AnimLifeTextChangeStartTime));
  _preLife = lifeValue;
}

void PPCASublineConstructLife::FadeButton(Ref<Button> button, bool isWanted) {
  const auto group = button->Object()->Get<CanvasGroup>();
  group->SetInteractable(false);
  _aliveTweenList.push_back(tweens::FadeTo(group, isWanted, AnimButtonFadeTime)
                                .Delayed(AnimButtonFadeStartTime)
                                .WhenStarted([button, isWanted] {
                                  if (isWanted) button->Object()->SetActive(true);
                                })
                                .WhenComplete([button, group, isWanted] {
                                  if (!isWanted) button->Object()->SetActive(false);
                                  group->SetInteractable(isWanted);
                                }));
}

// ---- What it gives

void PPCASublineConstructLife::OnButtonPayClicked() {
  const auto event = Event();
  if (!event || event->LifeCount() > 0) return DoUiExit();
  event->TakeMyGold(Object(), {this, &PPCASublineConstructLife::OnLifeGiven}, {});
}

void PPCASublineConstructLife::OnButtonAdClicked() {
  const auto event = Event();
  if (!event || event->LifeCount() > 0) return DoUiExit();
  event->PlayLifeAd({this, &PPCASublineConstructLife::OnLifeGiven});
}

void PPCASublineConstructLife::OnLifeGiven() {
  _hasBuyOnThisPanel = true;
  CheckLifeChange();
}

void PPCASublineConstructLife::UiOnExitStart() {
  if (_isFromStartLevel) return ProcessParentPopPanel(LuaManager::EProcessParentPanelType::ReShow);
  if (const auto event = Event(); event && _hasBuyOnThisPanel) event->OpenSublineLevelPanel();
}
