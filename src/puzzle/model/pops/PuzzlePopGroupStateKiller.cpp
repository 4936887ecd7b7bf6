#include "puzzle/model/pops/PuzzlePopGroupStateKiller.h"

#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/layers/PuzzleState.h"

PuzzlePopGroupStateKiller::PuzzlePopGroupStateKiller(PuzzleState& state, PuzzleNodeInstance& node,
                                                     PuzzleBlockInstance* trigger, bool silencely)
    : PuzzlePopGroup(trigger), _puzzleState(&state), _puzzleNode(&node), _isSilencely(silencely) {
  mPoppingMethod = CreatePoppingMethod();
}

PuzzlePopGroupType PuzzlePopGroupStateKiller::GroupType() const { return PuzzlePopGroupType::PopSelf; }

bool PuzzlePopGroupStateKiller::CanPop() { return true; }

PuzzlePoppingMethod PuzzlePopGroupStateKiller::CreatePoppingMethod() {
  return CreatePlainHit(_isSilencely ? EliminateType::SilencePop : EliminateType::SelfPop);
}

void PuzzlePopGroupNodeStateKiller::StartPop() { _puzzleState->PopSelf(mPoppingMethod, _puzzleNode, true); }

void PuzzlePopGroupBlockStateKiller::StartPop() {
  if (_puzzleState->PopSelf(mPoppingMethod, _puzzleNode, true).popResult != PopResult::Destroy) return;
  mTriggerBlock->PuzzleStatuses.Remove(_puzzleState);
  _puzzleState->OnKill();
}
