#include "puzzle/elements/layers/Jelly.h"

#include "puzzle/elements/layers/SpliceUtility.h"
#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/nodes/PuzzleNodeInstance.h"
#include "puzzle/model/pops/PuzzlePoppingMethod.h"
#include "puzzle/play/run/PuzzleGameMain.h"
#include "puzzle/view/effects/GamePuzzleEffect.h"
#include "puzzle/view/layers/GamePuzzleState.h"
#include "puzzle/view/nodes/GamePuzzleNode.h"

Jelly::Jelly(NodeState s, int l, PuzzleBlockInstance* owner) : BlockPuzzleState(s, l, owner) {}

void Jelly::InitGameState(Ref<GamePuzzleState> gamePuzzleState, PuzzleBlockInstance& block, bool bDelayRefreshPan) {
  BlockPuzzleState::InitGameState(gamePuzzleState, block, bDelayRefreshPan);
  if (SceneState) SceneState->Reset(Life);
  if (block.StayingNode) block.StayingNode->SceneNode->PauseNodeIdleEffect(false);
  RefreshPan(block);
}

PopedResult Jelly::PopSelf(PuzzlePoppingMethod& popMethod, PuzzleNodeInstance*, bool forcePop) {
  if (!forcePop && !CanPop(popMethod)) return {PopResult::NotPop};
  PopedResult result = ApplyHit(popMethod, _owner);
  SetScene(popMethod);
  if (Life > 0) return result;
  if (_owner->StayingNode) _owner->StayingNode->SceneNode->PlayNodeIdleEffect(false);
  PuzzleGameMain::PuzzleScene()->NotifyTargetAdded(GameTargetType::Jelly, -1);  // counts as 1, even with more damage
  AutoCheck(*_owner);
  return result;
}

void Jelly::SetScene(const PuzzlePoppingMethod& popMethod) {
  if (SceneState) SceneState->Pop(Life, nullptr);
  GamePuzzleEffect::ShowBlockedChange(popMethod, *_owner);
}

void Jelly::AutoCheck(PuzzleBlockInstance& block) {
  PuzzleNodeInstance* node = block.StayingNode;
  if (!node) return;
  if (node->IsInState(NodeStateId::PreSetInScene))
    node->DoIdle();  // also looks for a match, with CheckPop()
  else
    node->CheckPop();
}

InfluenceParam Jelly::Influence(const InfluenceParam& influPara) { return Swallow(influPara); }

void Jelly::OnKill() { RefreshPan(*_owner); }

void Jelly::RefreshPan(PuzzleBlockInstance& block) {
  SpliceUtility::Refresh(block, "JellyPan", [](PuzzleBlockInstance* cell) { return cell->IsJellyStayingBlock(); });
}
