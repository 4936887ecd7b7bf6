#include "puzzle/elements/spreading/SpreadingIce.h"

#include "puzzle/elements/layers/SpliceUtility.h"
#include "puzzle/model/board/BlockListHelper.h"
#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/board/PuzzleBoard.h"
#include "puzzle/model/pops/PuzzlePoppingMethod.h"
#include "puzzle/play/run/PuzzleGameMain.h"
#include "puzzle/view/board/GamePuzzleBoard.h"
#include "puzzle/view/layers/GameStateSpreadingIce.h"

SpreadingIce::SpreadingIce(NodeState s, int l, PuzzleBlockInstance* owner) : BlockPuzzleState(s, l, owner) {}

void SpreadingIce::InitGameState(Ref<GamePuzzleState> gamePuzzleState, PuzzleBlockInstance& block,
                                 bool bDelayRefreshPan) {
  BlockPuzzleState::InitGameState(gamePuzzleState, block, false);
  auto view = SceneState.As<GameStateSpreadingIce>();
  view->Object()->SetParent(block.ParentBoard()->BoardView->GetGridLayer(GamePuzzleBoard::BLOCK_UPPER_LAYER),
                            Keep::World);
  view->Object()->SetIndex(0);
  view->Reset(Life);
  if (bDelayRefreshPan) return view->ShowSpreadingEffect(block, [&block] { RefreshPan(block); });
  view->SetShowImage();
  RefreshPan(block);
}

PopedResult SpreadingIce::PopSelf(PuzzlePoppingMethod& popMethod, PuzzleNodeInstance*, bool forcePop) {
  if (!forcePop && !CanPop(popMethod)) return {PopResult::NotPop};
  int melted = std::min(Life, popMethod.Damage());  // the damage can be higher than the remaining life
  PopedResult result = ApplyHit(popMethod, _owner);
  auto count = [melted] { PuzzleGameMain::PuzzleScene()->NotifyTargetAdded(GameTargetType::SpreadingIce, -melted); };
  if (SceneState)
    SceneState->Pop(Life, count);
  else
    count();
  return result;
}

void SpreadingIce::OnKill() { RefreshPan(*_owner); }

void SpreadingIce::RefreshPan(PuzzleBlockInstance& block) {
  SpliceUtility::Refresh(block, "SpreadingIcePan", BlockListHelper::FilterSpreadingIce);
}
