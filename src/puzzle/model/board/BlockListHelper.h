#pragma once
#include "puzzle/model/NodeType.h"
#include "puzzle/model/NodeValue.h"
#include "puzzle/model/board/BlockList.h"

/// Narrows lists of cells: `GetBlocks(cells, {FilterActiveSceneBlock, [](auto* cell) { … }})`.
class BlockListHelper {
 public:
  /// True when the cell passes.
  using BlockFilter = Callback<bool(PuzzleBlockInstance*)>;

  /// Those that every filter accepts, in order.
  static BlockList GetBlocks(const BlockList& blockList, const std::vector<BlockFilter>& filters);
  static BlockList GetActiveBlocks(const BlockList& blockList, NodeType type, NodeValue value, bool bAcceptEmpty);
  static BlockList GetActiveNormalBlocks(const BlockList& blockList);
  /// Resting ones only.
  static BlockList GetActiveItemBlocks(const BlockList& blockList, NodeType item);
  static BlockList GetBareBlocks(const BlockList& blockList);
  static BlockList GetNoWaterDropBlocks(const BlockList& blockList);
  static BlockList GetNoFoodBagBlocks(const BlockList& blockList);
  static BlockList GetNoBoosterSkipBlocks(const BlockList& blockList);

  /// None stands for any type or colour, HV1 for both lines.
  static BlockFilter GetSpecificTypeNodeTypeBlock(NodeType type, NodeValue value, bool AcceptEmptyBlock);
  /// Cells that a piece can reach from one of these.
  static BlockFilter GetNeighbourBlockFilter(const BlockList& blocks);

  static const BlockFilter FilterActiveSceneBlock;
  static const BlockFilter FilterCurrentSceneBlock;
  static const BlockFilter FilterIdleNodeBlock;     // or empty
  static const BlockFilter FilterMovableNodeBlock;  // or empty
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
