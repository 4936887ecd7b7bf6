#include "puzzle/view/nodes/GamePuzzleNodeItem.h"

#include "puzzle/model/pops/EliminateConfiguration.h"
#include "puzzle/view/board/GamePuzzleBlock.h"

void GamePuzzleNodeItem::Reset() {
  GamePuzzleNode::Reset();
  float stepDelay = 0, delayBeforePop = 0;
  EliminateConfiguration::Instance()->GetEliminateProperty(ItemName(), stepDelay, delayBeforePop, _dieDelay);
  _startDropOutDelay = _dieDelay;
}

void GamePuzzleNodeItem::DoPop(PuzzlePoppingMethod& popMethod, Callback<void()> finishCallback) {
  if (Ref<GamePuzzleBlock> block = StayingBlock()) block->DoHighlight();
  GamePuzzleNode::DoPop(popMethod, std::move(finishCallback));
}
