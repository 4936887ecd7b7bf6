#include "puzzle/elements/covers/PuzzleStateFoodBag.h"

#include "framework/timers/FrameLogicTimer.h"
#include "puzzle/elements/powers/PuzzlePowerManager.h"
#include "puzzle/model/nodes/PuzzleNodeInstance.h"
#include "puzzle/play/run/PuzzleGameMain.h"
#include "puzzle/view/effects/GamePuzzleEffect.h"
#include "puzzle/view/layers/GameStateFoodBag.h"

PuzzleStateFoodBag::PuzzleStateFoodBag(NodeState s, int l, PuzzleNodeInstance* owner)
    : NodePuzzleState(s, l, owner), _lifeBeforePop(l) {}

void PuzzleStateFoodBag::InitGameState(Ref<GamePuzzleState> gamePuzzleState, PuzzleNodeInstance& node, float delay) {
  NodePuzzleState::InitGameState(gamePuzzleState, node, delay);
  SceneState->Reset(Life);
  SceneState.As<GameStateFoodBag>()->Init(node, _launcherTransform);
}

PopedResult PuzzleStateFoodBag::PopSelf(PuzzlePoppingMethod& popMethod, PuzzleNodeInstance*, bool forcePop) {
  if (!forcePop && !CanPop(popMethod)) return {PopResult::NotPop};
  _lifeBeforePop = Life;
  PopedResult result = ApplyHit(popMethod, _owner->StayingBlock);
  if (SceneState) SceneState->Pop(Life, nullptr);
  if (_owner->StayingBlock) GamePuzzleEffect::ShowBlockedChange(popMethod, *_owner->StayingBlock);
  _owner->forceWait = true;
  FrameLogicTimer::Instance()->StartTimer(HoldTime, {this, &PuzzleStateFoodBag::LetOwnerMatchAgain});
  return result;
}

void PuzzleStateFoodBag::LetOwnerMatchAgain() {
  _lifeBeforePop = Life;
  _owner->forceWait = false;
  _owner->CheckPop();
}

InfluenceParam PuzzleStateFoodBag::Influence(const InfluenceParam& influPara) { return Swallow(influPara); }

bool PuzzleStateFoodBag::CanSwitch() const {
  return PuzzleGameMain::PuzzleScene()->PuzzleItemMag()->exchangeGloveStatus == ExchangeGloveStatus::InUse;
}

bool PuzzleStateFoodBag::CanChangeKey() const { return false; }

bool PuzzleStateFoodBag::CanSpreadGrass() const { return _lifeBeforePop <= 1; }

bool PuzzleStateFoodBag::CanPopNeighbour(const PuzzlePoppingMethod&) const { return false; }
