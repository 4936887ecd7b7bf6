#include "home/story/actions/FlowActions.h"

#include "config/ConfManager.h"
#include "config/sheets/story/QuestBaseInfoSheet.h"
#include "engine/motion/machines/ActionMachine.h"
#include "engine/motion/skeletons/Skeleton.h"
#include "framework/MarlowEventManager.h"
#include "home/progress/QuestManager.h"
#include "home/scene/ConstructManager.h"
#include "home/scene/ConstructUtility.h"
#include "home/story/screenplays/PauseManager.h"
#include "home/story/screenplays/ScreenplayManager.h"
#include "player/UserInfoManager.h"
#include "ui/panels/Curtain.h"

using Tessel::Construct::UserInfoManager;

void BlockUserOperation::Enter() {
  _screenplayId = Controller()->Id();
  _screenplayName = ScreenplayName();
  if (IsBlock)
    Block();
  else
    UnblockAndFinishQuest();
  Finish();
}

void BlockUserOperation::Block() {
  if (!_blockers.Add(_screenplayId)) return;
  if (_blockers.Count() == 1) ConstructManager::Instance()->PanelConstructSetScreenplayBlock(true);
  WatchScreenplayEnd();
  Controller()->OnAbandoned.Add({this, &BlockUserOperation::OnAbandoned});
}

void BlockUserOperation::UnblockAndFinishQuest() {
  if (!RemoveBlock()) return;
  const auto quests = QuestManager::Instance();
  if (!quests->IsOutsideCurrentQuest(_screenplayName)) quests->FinishCurrrentQuestWhenUnblock();
  if (auto controller = Controller()) controller->IsInterruptAvailable = false;
}

bool BlockUserOperation::RemoveBlock() {
  if (!_blockers.Remove(_screenplayId)) return false;
  // Check that the input is still blocked: leaving the home scene unblocks it, and destroys the panel.
  if (_blockers.Empty() && ConstructManager::IsInstanceExist() && ConstructManager::Instance()->IsScreenplayBlock())
    ConstructManager::Instance()->PanelConstructSetScreenplayBlock(false);
  return true;
}

void BlockUserOperation::OnScreenplayEnd(bool) { UnblockAndFinishQuest(); }

/// Called if the screenplay is destroyed before it ends. Unblocks the input without finishing the quest.
void BlockUserOperation::OnAbandoned() { RemoveBlock(); }

void EndScreenplay::Enter() {
  if (auto controller = Controller()) controller->EndFsm(false);
  Finish();
}

void ActorFireFsmEvent::Enter() {
  ScreenplayManager::Instance()->BroadcastEvent(STEvent);
  Finish();
}

void TesselBroadcastEvent::DoAction() {
  Finish();
  if (EventSend.empty()) return;
  if (IsEffectAll)
    ScreenplayManager::Instance()->BroadcastEvent(EventSend);
  else if (auto controller = Controller())
    controller->BroadcastEvent(EventSend);
}

void ScreenPlayPause::Enter() {
  MarlowFramework::MarlowEventManager::instance()->Raise(EventScreenPlayPauseEnter(Key));
}

void ScreenPlayPause::CheckPauseState() { Pause = PauseManager::IsPause(Key); }

void ScreenPlayPause::Step() {
  CheckPauseState();
  FinishIf(!Pause);
}

void CheckPlayIntro::Enter() {
  Finish();
  const auto quest = ConfManager::Instance()->LoadQuestBaseInfoSheet()->GetQuestBaseInfoData(IntroQuestName);
  if (!quest) return ConstructUtility::ImportentError("Can't find quest config in sheet by [" + IntroQuestName + "]");
  if (std::ranges::all_of(quest->RequireQuestID,
                          [](const auto& id) { return QuestManager::Instance()->IsQuestFinished(id); }))
    Machine()->Stop();
}

void StartTransitionPlot::Enter() {
  const auto isFinished = [](const std::string& id) { return UserInfoManager::Instance()->GetQuestFinished(id); };
  if (!startScreenPlayName.empty() && std::ranges::all_of(finishQuestIdArray, isFinished))
    ScreenplayManager::Instance()->StartScreenplay(startScreenPlayName);
  Finish();
}

void ClearScreenplayInterrupt::Enter() {
  QuestManager::Instance()->SetScreenplayInterrupt("", true);
  Finish();
}

void SwitchSceneAction::Enter() {
  Curtain::StartClosing(SceneName)->WhenComplete([scene = SceneName] { Curtain::LoadScene(scene); });
  Finish();
}

void ScreenplayReport::Enter() { Finish(); }

void ScreenplayReportX::Enter() { Finish(); }
