#include "events/panels/PPCInstruction.h"

#include "engine/motion/skeletons/SkeletonImage.h"
#include "engine/motion/tweens/Tweens.h"
#include "engine/ui/TextGraphic.h"
#include "framework/timers/FrameTimer.h"
#include "home/scene/ConstructManager.h"
#include "ui/panels/MethodWrapper.h"

using EventType = WwiseAudioManager::EventType;

namespace {

constexpr const char* PauseReason = "a guide";

}  // namespace

void PPCInstruction::UiInit(const ScriptTable& luaSelf, Ref<Tessel::Lua::LuaBehaviourPanelForCS> luaBehaviour) {
  PopPanelPureCSBase::UiInit(luaSelf, luaBehaviour);
  InsSpine->Initialise(false);
  tweens::FadeTo(TextInsTip1, 1, 1);
  tweens::FadeTo(TextInsTip2, 1, 2);
  tweens::FadeTo(TextInsTip3, 1, 2.5f);
  _sound.Play(EventType::StarGuide, EventType::StopStarGuide);
  ConstructManager::Instance()->PauseGameplay(PauseReason);
}

void PPCInstruction::UiInitWithData(const ScriptTable& luaData) {
  _onFinishAction = luaData.Get<Callback<void()>>("onFinish");
}

void PPCInstruction::DoUiExit(bool needSound, const std::string& outAnim) {
  if (std::exchange(_isInExit, true)) return;
  _sound.Stop();
  WwiseAudioManager::Instance()->PostEvent(EventType::buttonClick_high);
  for (const auto& tip : {TextInsTip1, TextInsTip2, TextInsTip3}) tip->Object()->SetActive(false);
  TapBar->SetActive(false);
  InsSpine->Play("out", false);
  // The timer is attached to the panel. If the player leaves the home scene before the timer ends, the panel is
  // destroyed, too, and Leave() isn't necessary.
  MarlowFramework::FrameTimerExtensions::AttachTimer(
      this, 1, [panel = Ref(this), needSound, outAnim] { panel->Leave(needSound, outAnim); });
}

void PPCInstruction::Leave(bool needSound, const std::string& outAnim) {
  PopPanelPureCSBase::DoUiExit(needSound, outAnim);
  ConstructManager::Instance()->ResumeGameplay(PauseReason);
  MethodWrapper::AnimatorPlay(Object(), "FadeOut");
}

void PPCInstruction::UiOnExitComplete() {
  ConstructManager::Instance()->ResumeGameplay(PauseReason);  // Leave() isn't called if the panel has failed to open
  PopPanelPureCSBase::UiOnExitComplete();
  _onFinishAction();
}
