#pragma once
#include "puzzle/model/nodes/NodeKey.h"

class PuzzlePoppingMethod;

/// The cells that pop in one step of a pop group.
struct PopBlockList {
  bool CanPop(const PuzzlePoppingMethod& popMethod, bool acceptEmptyBlock) const;
  PROPERTY int Count() const { return static_cast<int>(DirectPopList.size()); }
  /// Locks the cells, not their pieces: no piece can fall into or out of them.
  void SetLock(bool isLock) const;

  BlockList DirectPopList;
};

/// All cells that a pop group affects.
class PopBlockListInfo : public Tracked {
 public:
  PopBlockListInfo() = default;
  explicit PopBlockListInfo(int popStep);

  /// Returns the steps in their order.
  const std::vector<PopBlockList>& GetPopBlockListItor() const { return _blockList; }
  /// True if the first step has at least one cell.
  bool HasElement() const;
  bool CanPop(const PuzzlePoppingMethod& popMethod) const;
  const BlockList& GetMainPopList(int i) const { return _blockList.at(i).DirectPopList; }
  void AssignMainPopList(int i, BlockList blocks);
  /// Adds a cell to step `i`. Creates all steps up to `i` that don't exist yet.
  void AddMainPopListItem(int i, PuzzleBlockInstance& block);
  void SetMainPopListLock(bool isLock) const;
  void LockNodeInPopList(bool force) const;

  BlockList ExtraBlockList;             // neighbours of the popping cells, which are hit, too; no duplicates
  std::vector<NodeKey> NodeChangeList;  // pieces that the pop creates

 private:
  std::vector<PopBlockList> _blockList;
};

class PopBlockListHelper {
 public:
  static void SetLock(const BlockList& blocks, bool isLock);
  static void SetLock(const std::vector<NodeKey>& keys, bool isLock);
  static void LockNode(const BlockList& blocks, bool force);
  static void LockNode(const std::vector<NodeKey>& keys, bool force);
};

class ExtraPopListFinder {
 public:
  /// Returns all neighbours of these cells in the region that is being played. The result doesn't contain the cells
  /// themselves.
  static BlockList InitExtraPopList(const BlockList& popList);
};

class PopListFinderUtils {
 public:
  /// Returns the key for the new piece in the cell `changeNode`, into which the pieces of `mergeList` are merged.
  static NodeKey GenerateNodeChangeKey(PuzzleBlockInstance& changeNode, const BlockList& mergeList, NodeType changeType,
                                       NodeValue changeValue, bool force, bool randomHV);
  /// Inserts the cell before the first cell of the list that lies lower or further to the right.
  static void AddNodeToList(PuzzleBlockInstance& node, BlockList& list);
};
