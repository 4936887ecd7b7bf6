#include "puzzle/elements/spreading/SpreadingIceManager.h"

#include "puzzle/elements/layers/PopableStatusFactory.h"
#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/layers/BlockPuzzleState.h"
#include "puzzle/play/run/PuzzleGameMain.h"

using Is = BlockListHelper;
using Layer = PopableElementType;

void SpreadingIceManager::Init(const BlockList& blocks) { ResetCurrentSpreadingIce(blocks); }

void SpreadingIceManager::ResetCurrentSpreadingIce(const BlockList& blocks) {
  InitCellCount(blocks, Is::FilterSpreadingIce);
}

bool SpreadingIceManager::UpdateInfo(const BlockList& blocks) {
  auto isShielded = [](PuzzleBlockInstance* block) {
    return block->PuzzleStatuses.Contains(Layer::Chain) || block->IsWallPaperStayingBlock() ||
           block->IsJigsawBoardBlock();
  };
  return _canSpread && RecountAndGetChange(blocks, Is::FilterSpreadingIce, isShielded) >= 0;
}

PuzzleBlockInstance* SpreadingIceManager::ChooseExpandPos(const BlockList& blocks) const {
  if (!_canSpread) return nullptr;
  BlockList open =
      Is::GetBlocks(blocks, {Is::FilterActiveSceneBlock, Is::FilterNoWallPaperBlock, Is::FilterNoJigsawBoardBlock});
  BlockList sources = Is::GetBlocks(open, {Is::FilterSpreadingIce});
  return ChooseExpandPosForBlock(
      Is::GetBlocks(open, {Is::FilterIdleNodeBlock, Is::FilterMovableNodeBlock, Is::FilterNoJellyBlock,
                           Is::FilterNoSpreadingIce, Is::GetNeighbourBlockFilter(sources)}));
}

PuzzleBlockInstance* SpreadingIceManager::ChooseExpandPosForBlock(const BlockList& candidates) {
  return RandomOf(candidates);
}

void SpreadingIceManager::ExpandSpreadingIce(PuzzleBlockInstance& target) {
  BlockPuzzleState* ice = PopableStatusFactory::CreatePopable({Layer::SpreadingIce, 1}, target);
  if (!target.PuzzleStatuses.Add(ice)) return;
  ++_cellCount;
  ice->InitGameState(PopableStatusFactory::CreateGamePopable(Layer::SpreadingIce, NodeValue::None), target, true);
  PuzzleGameMain::PuzzleScene()->NotifyTargetAdded(GameTargetType::SpreadingIce, 1);
}
