#include "puzzle/elements/layers/Chain.h"

#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/nodes/PuzzleNodeInstance.h"
#include "puzzle/model/pops/PuzzlePoppingMethod.h"
#include "puzzle/view/effects/GamePuzzleEffect.h"
#include "puzzle/view/layers/GamePuzzleState.h"

Chain::Chain(NodeState s, int l, PuzzleBlockInstance* owner) : BlockPuzzleState(s, l, owner), _lifeBeforePop(l) {}

void Chain::InitGameState(Ref<GamePuzzleState> gamePuzzleState, PuzzleBlockInstance& block, bool bDelayRefreshPan) {
  BlockPuzzleState::InitGameState(gamePuzzleState, block, bDelayRefreshPan);
  if (SceneState) SceneState->Reset(Life);
}

PopedResult Chain::PopSelf(PuzzlePoppingMethod& popMethod, PuzzleNodeInstance*, bool forcePop) {
  if (!forcePop && !CanPop(popMethod)) return {PopResult::NotPop};
  _lifeBeforePop = Life;
  PopedResult result = ApplyHit(popMethod, _owner);
  SetScene(popMethod);
  return result;
}

void Chain::SetScene(const PuzzlePoppingMethod& popMethod) {
  if (SceneState) SceneState->Pop(Life, nullptr);
  GamePuzzleEffect::ShowBlockedChange(popMethod, *_owner);
}

InfluenceParam Chain::Influence(const InfluenceParam& influPara) { return Swallow(influPara); }

bool Chain::CanSpreadGrass() const { return _lifeBeforePop < 2; }
