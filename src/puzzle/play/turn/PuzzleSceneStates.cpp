#include "puzzle/play/turn/PuzzleSceneStates.h"

#include "framework/MarlowEventManager.h"
#include "puzzle/elements/wind/WindAlongDropPathEffect.h"
#include "puzzle/play/input/GameTutorialEvent.h"
#include "puzzle/play/run/LevelEvents.h"
#include "puzzle/play/run/PuzzleGameMain.h"

using MarlowFramework::MarlowEventManager;
using Click = PuzzleSceneInstance::PlayerClickType;

namespace {

bool IsLevelRunning() { return PuzzleGameMain::Instance()->State() == GameState::Running; }

}  // namespace

Link<PuzzleSceneFSM> PuzzleSceneState::mFSM() const { return mOwner->FSM(); }

void PuzzleSceneState::TransitionTo(StateUniqueId id) { mFSM()->TransitionTo(id); }

void PuzzleSceneStateGameStart::Reason(Host*) {
  if (mOwner->IsSceneIdle()) TransitionTo(StateUniqueId::Prepare);
}

void PuzzleSceneStatePrepare::Act(Host*) {
  if (IsLevelRunning()) TransitionTo(StateUniqueId::Idle);
}

void PuzzleSceneStateIdle::DoBeforeEntering(Host*) {
  PuzzleGameMain::GameStatistics()->ResetPuzzleInfo();
  if (mOwner->PlayerClicked == Click::AutoFall) mOwner->PlayerClicked = Click::None;
  WindAlongDropPathEffect::SetWindEndTime();
  MarlowEventManager::instance()->Raise(GameIdleEvent());
  GameTutorialIdleEvent::Instance.Raise();
}

void PuzzleSceneStateIdle::Reason(Host*) {
  if (!mOwner->IsSceneIdle() && mOwner->PlayerClicked != Click::None) {
    TransitionTo(StateUniqueId::Puzzling);
  } else if (IsLevelRunning()) {
    mOwner->UpdateIndicates();
    mOwner->CheckReplace();
  }
}

void PuzzleSceneStateIdle::Act(Host*) {
  if (!IsLevelRunning() || !mOwner->IsSceneIdle()) return;
  mOwner->TryEndGame();
  WindAlongDropPathEffect::PlayWindEffect(*mOwner);
}

void PuzzleSceneStatePuzzling::DoBeforeEntering(Host*) {
  MarlowEventManager::Listen(this, &PuzzleSceneStatePuzzling::OnClickTesselEvent);
  mIdleTurnCounter = 0;
  _isTriggerByPlayer = std::exchange(mOwner->PlayerClicked, Click::None) == Click::Puzzle;
}

void PuzzleSceneStatePuzzling::DoBeforeLeaving(Host*) {
  MarlowEventManager::StopListening(this, &PuzzleSceneStatePuzzling::OnClickTesselEvent);
}

void PuzzleSceneStatePuzzling::OnClickTesselEvent(const GameClickTesselEvent&) { TransitionTo(StateUniqueId::EndTurn); }

void PuzzleSceneStatePuzzling::Reason(Host*) {
  if (mOwner->PlayerClicked == Click::Puzzle)
    TransitionTo(StateUniqueId::EndTurn);
  else if (!mOwner->IsSceneIdle())
    mIdleTurnCounter = 0;
  else if (++mIdleTurnCounter >= IDLE_COUNT)
    TransitionTo(_isTriggerByPlayer ? StateUniqueId::EndTurn : StateUniqueId::Idle);
}

void PuzzleSceneStateEndTurn::DoBeforeEntering(Host*) {
  mOwner->ResetTriggers();
  mOwner->OnEndTurn();
  TransitionTo(StateUniqueId::Expanding);
}

void PuzzleSceneStateExpanding::DoBeforeEntering(Host*) {
  if (mOwner->CheckExpanding()) mOwner->UpdateExpanding();
}

void PuzzleSceneStateExpanding::Reason(Host*) { TransitionTo(StateUniqueId::Idle); }

void PuzzleSceneStateStartTurn::DoBeforeEntering(Host*) {
  PuzzleGameMain::GameStatistics()->ResetTurnInfo();
  ++PuzzleGameMain::Instance()->Level->PlayerRoundCounter;
  mOwner->UpdateNewTurn();
}

void PuzzleSceneStateStartTurn::Reason(Host*) {
  if (mOwner->IsSceneIdle()) TransitionTo(StateUniqueId::Idle);
}
