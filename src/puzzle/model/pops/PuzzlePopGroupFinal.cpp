#include "puzzle/model/pops/PuzzlePopGroupFinal.h"

#include "puzzle/model/board/BlockListHelper.h"
#include "puzzle/model/board/PuzzleBoard.h"

PuzzlePopGroupFinal::PuzzlePopGroupFinal(PuzzleBoard& board) : PuzzlePopGroup(board.GetBlock(0)) {
  mPoppingMethod = CreatePoppingMethod();
  mInfo = PopBlockListInfo(1);
  mInfo.AssignMainPopList(0,
                          BlockListHelper::GetBlocks(board.ActiveBlocks(), {BlockListHelper::FilterCurrentSceneBlock}));
}

PuzzlePopGroupType PuzzlePopGroupFinal::GroupType() const { return PuzzlePopGroupType::FinalPop; }

PuzzlePoppingMethod PuzzlePopGroupFinal::CreatePoppingMethod() {
  PuzzlePoppingMethod hit = CreatePlainHit(EliminateType::FinalPop, MAX_DAMAGE);
  hit.TriggerBlock = mTriggerBlock;
  return hit;
}

void PuzzlePopGroupFinal::StartPop() {
  RegisterPopFunc({this, &PuzzlePopGroupFinal::PopOneStep});
  StartPopProcess();
}

void PuzzlePopGroupFinal::PopOneStep(const ::PopBlockList& list, Callback<void()> done) {
  PopBlockList(list, true, true, nullptr, false, true);
  done();
}
