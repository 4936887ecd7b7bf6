#pragma once
#include "puzzle/model/nodes/NodeKey.h"

class PuzzlePoppingMethod;

/// The cells of one step of a pop.
struct PopBlockList {
  bool CanPop(const PuzzlePoppingMethod& popMethod, bool acceptEmptyBlock) const;
  PROPERTY int Count() const { return static_cast<int>(DirectPopList.size()); }
  void SetLock(bool isLock) const;

  BlockList DirectPopList;
};

/// All cells of a pop group.
class PopBlockListInfo : public Tracked {
 public:
  PopBlockListInfo() = default;
  explicit PopBlockListInfo(int popStep);

  /// The steps, in order.
  const std::vector<PopBlockList>& GetPopBlockListItor() const { return _blockList; }
  /// The first step has a cell.
  bool HasElement() const;
  bool CanPop(const PuzzlePoppingMethod& popMethod) const;
  const BlockList& GetMainPopList(int i) const { return _blockList.at(i).DirectPopList; }
  void AssignMainPopList(int i, BlockList blocks);
  /// Makes the steps up to this one.
  void AddMainPopListItem(int i, PuzzleBlockInstance& block);
  void SetMainPopListLock(bool isLock) const;
  void LockNodeInPopList(bool force) const;

  BlockList ExtraBlockList;             // the neighbours that are hit too, each once
  std::vector<NodeKey> NodeChangeList;  // what the pop leaves behind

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
  /// The current cells next to these, without these.
  static BlockList InitExtraPopList(const BlockList& popList);
};

class PopListFinderUtils {
 public:
  /// The key of what the pieces of mergeList become in the cell changeNode.
  static NodeKey GenerateNodeChangeKey(PuzzleBlockInstance& changeNode, const BlockList& mergeList, NodeType changeType,
                                       NodeValue changeValue, bool force, bool randomHV);
  /// Before the first cell that lies lower or further right.
  static void AddNodeToList(PuzzleBlockInstance& node, BlockList& list);
};
