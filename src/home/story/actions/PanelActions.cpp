#include "home/story/actions/PanelActions.h"

#include "content/scripts/LuaManager.h"
#include "framework/MarlowEventManager.h"
#include "home/scene/ConstructManager.h"
#include "puzzle/play/input/GameTutorialEvent.h"
#include "ui/tutorial/TutorialManager.h"

using MarlowFramework::MarlowEventManager;
using Tessel::Lua::LuaManager;

namespace {

constexpr const char* AnimationPanel = "PanelNewUIAnimation";

}  // namespace

void ActionEnterTutorial::Enter() {
  MarlowEventManager::Listen(this, &ActionEnterTutorial::OnTutorialEvent);
  FinishIf(!TutorialManager::Instance()->CheatStartTutorial(TutorialId));
}

void ActionEnterTutorial::Exit() { MarlowEventManager::StopListening(this, &ActionEnterTutorial::OnTutorialEvent); }

void ActionEnterTutorial::OnTutorialEvent(const GameTutorialEvent& e) {
  auto* finished = dynamic_cast<const GameTutorialFinishEvent*>(&e);
  FinishIf(finished && finished->TutorialID == TutorialId);
}

void NotifyTutorialContinue::Enter() {
  GameTutorialEvent(TutorialEventEnum::ScreenplayNotifyTutorialContinue).Raise();
  Finish();
}

void ActionLockUIAppearance::Enter() {
  LuaManager::SetBarStatusAccordingToUIAppearance(isLockUIAppearance, isMoveLock);
  _lockingActionId = isLockUIAppearance ? Id() : 0;
  if (isLockUIAppearance) WatchScreenplayEnd();
  Finish();
}

void ActionLockUIAppearance::OnScreenplayEnd(bool) {
  if (_lockingActionId != Id()) return;
  _lockingActionId = 0;
  LuaManager::SetBarStatusAccordingToUIAppearance(false, isMoveLock);
}

void ActionShowQuestPanel::Enter() {
  ScriptTable data = LuaManager::NewTable();
  data.Set("ShowClickTip", ShowClickTip);
  LuaManager::OpenLuaPanel("PanelNewQuest", data);
  Finish();
}

void NewQuestNotification::Enter() {
  TriggeredAction::Enter();
  if (!EventTrigger.empty()) ListenOnce(EventTrigger + "_skip", {this, &NewQuestNotification::DoAction});
}

void NewQuestNotification::DoAction() {
  if (auto home = ConstructManager::Instance(); !home->IsComicSkiping)
    home->ShowNewQuestNotification(QuestID, index, isLeft);
  Finish();
}

void NewQuestNotificationMultiTrigger::Enter() {
  if (EventTrigger.empty() && OrEventTrigger.empty()) return DoAction();
  for (const std::string& trigger : {EventTrigger, OrEventTrigger})
    ListenOnce(trigger, {this, &NewQuestNotificationMultiTrigger::DoAction});
  Finish();
}

void ShowUIAnimation::Enter() {
  ScriptTable data = LuaManager::NewTable();
  data.Set("AnimTransName", AnimTransName);
  data.Set("AnimSkinName", AnimSkinName);
  data.Set("AnimPlayName", AnimPlayName);
  data.Set("AnimEffectName", AnimEffectName);
  data.Set("AnimDurationTime", AnimDurationTime);
  if (!IsFastFinish) data.Set("onFinish", Finisher());
  LuaManager::OpenLuaPanel(AnimationPanel, data);
  FinishIf(IsFastFinish || (AnimTransName.empty() && AnimSkinName.empty() && AnimDurationTime <= 0));
}

void CloseUIAnimation::Enter() {
  LuaManager::ClosePanel(AnimationPanel);
  Finish();
}
