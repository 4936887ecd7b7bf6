#include "puzzle/elements/covers/PuzzleStateJigsawBoard.h"

#include "puzzle/elements/layers/SpliceUtility.h"
#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/pops/PuzzlePopGroup.h"
#include "puzzle/view/layers/GamePuzzleState.h"

PuzzleStateJigsawBoard::PuzzleStateJigsawBoard(NodeState s, int l, PuzzleBlockInstance* owner)
    : BlockPuzzleState(s, l, owner) {}

void PuzzleStateJigsawBoard::InitGameState(Ref<GamePuzzleState> gamePuzzleState, PuzzleBlockInstance& block,
                                           bool bDelayRefreshPan) {
  BlockPuzzleState::InitGameState(gamePuzzleState, block, bDelayRefreshPan);
  SceneState->Reset(Life);
  RefreshPan(block);
}

PopedResult PuzzleStateJigsawBoard::PopSelf(PuzzlePoppingMethod& popMethod, PuzzleNodeInstance*, bool) {
  PuzzlePopGroupType group = popMethod.PoppingGroup->GroupType();
  if (group != PuzzlePopGroupType::PopSelf && group != PuzzlePopGroupType::FinalPop) return {PopResult::NotPop};
  if (SceneState) SceneState->Pop(1, nullptr);
  return {PopResult::Destroy};
}

void PuzzleStateJigsawBoard::OnKill() { RefreshPan(*_owner); }

void PuzzleStateJigsawBoard::RefreshPan(PuzzleBlockInstance& block) {
  int id = block.JigsawBoardID;
  auto belongs = [id](PuzzleBlockInstance* cell) { return cell->IsJigsawBoardBlock() && cell->JigsawBoardID == id; };
  for (const std::string& pan : Pans) SpliceUtility::Refresh(block, pan, belongs, id);
}
