#pragma once
#include "puzzle/model/NodeType.h"
#include "puzzle/model/NodeValue.h"
#include "puzzle/model/board/BlockList.h"

/// Filters lists of cells. Example: `GetBlocks(cells, {FilterActiveSceneBlock, [](auto* cell) { … }})`.
class BlockListHelper {
 public:
  /// Returns true if the cell passes the filter.
  using BlockFilter = Callback<bool(PuzzleBlockInstance*)>;

  /// Returns the cells that pass all filters, in the same order.
  static BlockList GetBlocks(const BlockList& blockList, const std::vector<BlockFilter>& filters);
  static BlockList GetActiveBlocks(const BlockList& blockList, NodeType type, NodeValue value, bool bAcceptEmpty);
  static BlockList GetActiveNormalBlocks(const BlockList& blockList);
  /// Returns the cells with an idle special piece of type `item` in the region that is being played. None means any
  /// type.
  static BlockList GetActiveItemBlocks(const BlockList& blockList, NodeType item);
  /// Returns the cells whose layers allow a swap. This includes empty cells, and cells with grass or ice.
  static BlockList GetBareBlocks(const BlockList& blockList);
  static BlockList GetNoWaterDropBlocks(const BlockList& blockList);
  static BlockList GetNoFoodBagBlocks(const BlockList& blockList);
  static BlockList GetNoBoosterSkipBlocks(const BlockList& blockList);

  /// Accepts cells with a piece of this type and colour. None means any type or any colour; HV1 means H1 or V1.
  static BlockFilter GetSpecificTypeNodeTypeBlock(NodeType type, NodeValue value, bool AcceptEmptyBlock);
  /// Accepts cells next to one of these cells, if no wall is between them.
  static BlockFilter GetNeighbourBlockFilter(const BlockList& blocks);

  static const BlockFilter FilterActiveSceneBlock;
  static const BlockFilter FilterCurrentSceneBlock;
  static const BlockFilter FilterIdleNodeBlock;     // also accepts empty cells
  static const BlockFilter FilterMovableNodeBlock;  // also accepts empty cells
  static const BlockFilter FilterItemBlock;
  static const BlockFilter FilterNormalBlock;
  static const BlockFilter FilterBareBlock;
  static const BlockFilter FilterNoWaterDropBlock;
  static const BlockFilter FilterNoFoodBagBlock;
  static const BlockFilter FilterCanPopLockNode;
  static const BlockFilter FilterCanMatchBlock;
  static const BlockFilter FilterJellyBlock;
  static const BlockFilter FilterNoJellyBlock;
  static const BlockFilter FilterNoWallPaperBlock;
  static const BlockFilter FilterNoJigsawBoardBlock;
  static const BlockFilter FilterNoBoosterSkip;
  static const BlockFilter FilterSpreadingIce;
  static const BlockFilter FilterNoSpreadingIce;
  static const BlockFilter FilterFoam;
};
