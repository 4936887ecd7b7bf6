#include "puzzle/model/pops/matches/PuzzlePopGroupAutoCheck.h"

#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/nodes/PuzzleNodeInstance.h"
#include "puzzle/model/shapes/PuzzlePopGroupChanger.h"

PuzzlePopGroupAutoCheck::PuzzlePopGroupAutoCheck(PuzzleNodeInstance& trigger) : PuzzlePopGroupClickTessel(trigger) {
  NodeType itemType;
  BlockList blocks = PuzzlePopGroupChanger::Instance()->MakeGroup(mTriggerBlock, itemType, true);
  if (blocks.empty()) return;
  PuzzleBlockInstance& landed = *std::exchange(mTriggerBlock, GetChangeBlock(blocks));
  mTrigger = mTriggerBlock->StayingNode;
  Init(*mTrigger, landed, std::move(blocks), itemType);
}

PuzzleBlockInstance* PuzzlePopGroupAutoCheck::GetChangeBlock(const BlockList& blocks) {
  auto found = std::ranges::find_if(blocks, [](PuzzleBlockInstance* block) { return CanChangeKey(*block); });
  return found == blocks.end() ? blocks.at(0) : *found;
}
