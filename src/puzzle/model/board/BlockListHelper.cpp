/*
 * Selects cells from a list by their state and by the piece they hold. The ready-made filters and
 * those built at run time have the same form, so GetBlocks() can combine them, and getters such as
 * GetBareBlocks() just pass it a set of filters. HoldsNode() is the shared test for type and
 * colour. The results hold the same pointers as the input.
 */
#include "puzzle/model/board/BlockListHelper.h"

#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/nodes/PuzzleNodeInstance.h"

using Cell = PuzzleBlockInstance;
using Filter = BlockListHelper::BlockFilter;

namespace {
// An empty cell never passes, even if type and value are both None. As None means any colour, this
// can't find only the pieces without a colour.
bool HoldsNode(const Cell& cell, NodeType type, NodeValue value) {
  const PuzzleNodeInstance* node = cell.StayingNode;
  if (!node || (value != NodeValue::None && node->Value != value)) return false;
  // HV1 stands for two types here, so it is handled before the plain comparison, which would find
  // neither H1 nor V1.
  if (type == NodeType::HV1) return node->Type == NodeType::H1 || node->Type == NodeType::V1;
  return type == NodeType::None || node->Type == type;
}
}  // namespace

const Filter BlockListHelper::FilterActiveSceneBlock = [](Cell* c) { return c->IsActiveSceneBlock(); };
const Filter BlockListHelper::FilterCurrentSceneBlock = [](Cell* c) { return c->IsCurrentBlock(); };
const Filter BlockListHelper::FilterIdleNodeBlock = [](Cell* c) {
  return !c->StayingNode || c->StayingNode->IsInState(NodeStateId::Idle);
};
const Filter BlockListHelper::FilterMovableNodeBlock = [](Cell* c) {
  return !c->StayingNode || c->StayingNode->CanMove();
};
const Filter BlockListHelper::FilterItemBlock = [](Cell* c) { return c->StayingNode && c->StayingNode->IsItemNode(); };
const Filter BlockListHelper::FilterNormalBlock = [](Cell* c) {
  return HoldsNode(*c, NodeType::Normal, NodeValue::None);
};
const Filter BlockListHelper::FilterBareBlock = [](Cell* c) { return c->CanAllStatuesSwitch(); };
const Filter BlockListHelper::FilterNoWaterDropBlock = [](Cell* c) { return !c->IsWaterDropStayingBlock(); };
const Filter BlockListHelper::FilterNoFoodBagBlock = [](Cell* c) { return !c->IsFoodBagStayingBlock(); };
const Filter BlockListHelper::FilterCanPopLockNode = [](Cell* c) {
  return c->StayingNode && c->StayingNode->CanLockInPop();
};
const Filter BlockListHelper::FilterCanMatchBlock = [](Cell* c) { return c->CanAllStatusCanMatch(); };
const Filter BlockListHelper::FilterJellyBlock = [](Cell* c) { return c->IsJellyStayingBlock(); };
const Filter BlockListHelper::FilterNoJellyBlock = [](Cell* c) { return !c->IsJellyStayingBlock(); };
const Filter BlockListHelper::FilterNoWallPaperBlock = [](Cell* c) { return !c->IsWallPaperStayingBlock(); };
const Filter BlockListHelper::FilterNoJigsawBoardBlock = [](Cell* c) { return !c->IsJigsawBoardBlock(); };
const Filter BlockListHelper::FilterNoBoosterSkip = [](Cell* c) { return !c->IsBoosterSkip; };
const Filter BlockListHelper::FilterSpreadingIce = [](Cell* c) { return c->IsSpreadingIceBlock(); };
const Filter BlockListHelper::FilterNoSpreadingIce = [](Cell* c) { return !c->IsSpreadingIceBlock(); };
const Filter BlockListHelper::FilterFoam = [](Cell* c) { return c->CanSpreadFoam(); };

BlockList BlockListHelper::GetBlocks(const BlockList& blockList, const std::vector<BlockFilter>& filters) {
  BlockList passed;
  // all_of stops at the first filter that rejects the cell, so later filters may rely on earlier
  // ones. With no filters, every cell passes.
  for (Cell* cell : blockList)
    if (std::ranges::all_of(filters, [cell](const Filter& accept) { return accept(cell); })) passed.push_back(cell);
  return passed;
}

BlockList BlockListHelper::GetActiveBlocks(const BlockList& blockList, NodeType type, NodeValue value,
                                           bool bAcceptEmpty) {
  // Doesn't use GetBlocks() with filters, which is slower: the search for a hint calls this function several times for
  // each possible move that makes a plane.
  BlockList passed;
  // For empty cells, bAcceptEmpty decides alone; type and value are not looked at.
  for (Cell* cell : blockList)
    if ((cell->StayingNode ? HoldsNode(*cell, type, value) : bAcceptEmpty) && cell->IsActiveSceneBlock())
      passed.push_back(cell);
  return passed;
}

BlockList BlockListHelper::GetActiveNormalBlocks(const BlockList& blockList) {
  return GetBlocks(blockList, {FilterActiveSceneBlock, FilterNormalBlock});
}

BlockList BlockListHelper::GetActiveItemBlocks(const BlockList& blockList, NodeType item) {
  // FilterItemBlock is needed when item is None, because the type filter then accepts any piece.
  // It also removes empty cells, which FilterIdleNodeBlock would let through.
  return GetBlocks(blockList, {FilterActiveSceneBlock, FilterItemBlock,
                               GetSpecificTypeNodeTypeBlock(item, NodeValue::None, false), FilterIdleNodeBlock});
}

BlockList BlockListHelper::GetBareBlocks(const BlockList& blockList) { return GetBlocks(blockList, {FilterBareBlock}); }

BlockList BlockListHelper::GetNoWaterDropBlocks(const BlockList& blockList) {
  return GetBlocks(blockList, {FilterNoWaterDropBlock});
}

BlockList BlockListHelper::GetNoFoodBagBlocks(const BlockList& blockList) {
  return GetBlocks(blockList, {FilterNoFoodBagBlock});
}

BlockList BlockListHelper::GetNoBoosterSkipBlocks(const BlockList& blockList) {
  return GetBlocks(blockList, {FilterNoBoosterSkip});
}

BlockListHelper::BlockFilter BlockListHelper::GetSpecificTypeNodeTypeBlock(NodeType type, NodeValue value,
                                                                           bool AcceptEmptyBlock) {
  // The arguments are copied into the filter, so it stays valid after this function returns.
  return [=](Cell* cell) { return cell->StayingNode ? HoldsNode(*cell, type, value) : AcceptEmptyBlock; };
}

// Collects the neighbours once, so later changes to walls or to the list don't affect the filter.
// A cell of the list itself passes too if it adjoins another one: of two adjoining cells without a
// wall between them, both pass.
BlockListHelper::BlockFilter BlockListHelper::GetNeighbourBlockFilter(const BlockList& blocks) {
  Table<int, bool> neighbours;
  for (const Cell* cell : blocks)
    for (const Cell* neighbour : cell->GetActiveNeighbours(true)) neighbours.Set(neighbour->Index, true);
  // Only the Index is compared, so a cell of another board with an equal Index would pass too.
  return [neighbours = std::move(neighbours)](Cell* cell) { return neighbours.Has(cell->Index); };
}
