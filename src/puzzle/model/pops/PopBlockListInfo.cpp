/*
 * Stores the cells of a pop by step, together with the keys of the pieces that it creates. It
 * answers whether the whole pop is possible, and locks the cells or their pieces. These locks are
 * separate: cells can be locked and unlocked here, pieces only locked. The finders at the end
 * collect neighbours, build the key of a merged piece and insert cells into an ordered list.
 */
#include "puzzle/model/pops/PopBlockListInfo.h"

#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/nodes/NodeTypeUtils.h"
#include "puzzle/model/nodes/PuzzleNodeInstance.h"

namespace {

// An empty cell can't refuse, so the caller decides. PopBlockListInfo::CanPop() passes false for
// the steps, where one empty cell prevents the pop, and true for the cells of new pieces, which
// may be empty.
bool CanPopIn(const PuzzleBlockInstance& block, const PuzzlePoppingMethod& popMethod, bool acceptEmptyBlock) {
  return block.StayingNode ? block.StayingNode->CanPop(popMethod, false) : acceptEmptyBlock;
}

// `force` overrules a piece that doesn't want to be locked. An empty cell is skipped either way.
void LockNodeIn(const PuzzleBlockInstance& block, bool force) {
  if (block.StayingNode && (block.StayingNode->CanLockInPop() || force)) block.StayingNode->Lock();
}

}  // namespace

// True for a step without cells. That is why PopBlockListInfo::CanPop() asks HasElement() first.
bool PopBlockList::CanPop(const PuzzlePoppingMethod& popMethod, bool acceptEmptyBlock) const {
  return std::ranges::all_of(DirectPopList, [&](auto* block) { return CanPopIn(*block, popMethod, acceptEmptyBlock); });
}

void PopBlockList::SetLock(bool isLock) const { PopBlockListHelper::SetLock(DirectPopList, isLock); }

// A negative count becomes 0. Without this it would turn into a huge vector size.
PopBlockListInfo::PopBlockListInfo(int popStep) : _blockList(std::max(popStep, 0)) {}

bool PopBlockListInfo::HasElement() const { return !_blockList.empty() && _blockList.front().Count() > 0; }

bool PopBlockListInfo::CanPop(const PuzzlePoppingMethod& popMethod) const {
  return HasElement() &&
         std::ranges::all_of(_blockList, [&](const PopBlockList& step) { return step.CanPop(popMethod, false); }) &&
         std::ranges::all_of(NodeChangeList,
                             [&](const NodeKey& key) { return CanPopIn(*key.ExecuteBlock, popMethod, true); });
}

void PopBlockListInfo::AssignMainPopList(int i, BlockList blocks) {
  // Doesn't create steps, unlike AddMainPopListItem(): at() throws if step `i` doesn't exist.
  _blockList.at(i).DirectPopList = std::move(blocks);
}

void PopBlockListInfo::AddMainPopListItem(int i, PuzzleBlockInstance& block) {
  // With two steps and i = 4, the list grows to five steps, and steps 2 and 3 stay empty.
  if (i >= std::ssize(_blockList)) _blockList.resize(i + 1);
  _blockList.at(i).DirectPopList.push_back(&block);
}

void PopBlockListInfo::SetMainPopListLock(bool isLock) const {
  for (const PopBlockList& step : _blockList) step.SetLock(isLock);
}

void PopBlockListInfo::LockNodeInPopList(bool force) const {
  for (const PopBlockList& step : _blockList) PopBlockListHelper::LockNode(step.DirectPopList, force);
}

void PopBlockListHelper::SetLock(const BlockList& blocks, bool isLock) {
  for (PuzzleBlockInstance* block : blocks) block->Lock(isLock);
}

void PopBlockListHelper::SetLock(const std::vector<NodeKey>& keys, bool isLock) {
  for (const NodeKey& key : keys) key.ExecuteBlock->Lock(isLock);
}

void PopBlockListHelper::LockNode(const BlockList& blocks, bool force) {
  for (const PuzzleBlockInstance* block : blocks) LockNodeIn(*block, force);
}

void PopBlockListHelper::LockNode(const std::vector<NodeKey>& keys, bool force) {
  for (const NodeKey& key : keys) LockNodeIn(*key.ExecuteBlock, force);
}

BlockList ExtraPopListFinder::InitExtraPopList(const BlockList& popList) {
  BlockList extra;
  // A cell beside two popping cells is met twice, but the search in `extra` keeps only the first.
  // The result has the order in which the cells were found.
  for (const PuzzleBlockInstance* block : popList)
    for (PuzzleBlockInstance* neighbour : block->GetActiveNeighbours(false))
      if (!std::ranges::count(popList, neighbour) && !std::ranges::count(extra, neighbour)) extra.push_back(neighbour);
  return extra;
}

NodeKey PopListFinderUtils::GenerateNodeChangeKey(PuzzleBlockInstance& changeNode, const BlockList& mergeList,
                                                  NodeType changeType, NodeValue changeValue, bool force,
                                                  bool randomHV) {
  NodeKey key(NodeTypeUtils::GetNodeChangeType(changeType, randomHV), changeValue);
  key.ExecuteBlock = &changeNode;
  key.Force = force;
  key.GeneratingEff = NodeKey::LocalEffName;
  // The piece in the changed cell comes first in SourceNodes. The loop skips its cell, so the
  // piece isn't entered twice when `mergeList` contains that cell, too.
  if (changeNode.StayingNode) key.SourceNodes.push_back(changeNode.StayingNode);
  for (const PuzzleBlockInstance* block : mergeList)
    if (block != &changeNode && block->StayingNode) key.SourceNodes.push_back(block->StayingNode);
  return key;
}

// With cells written as (x, y), adding (1, 5) to (0, 5), (2, 5) puts it between them, while (2, 4)
// goes to the end because no cell matches. A cell with an invalid coordinate is ignored.
// Duplicates are not filtered out.
void PopListFinderUtils::AddNodeToList(PuzzleBlockInstance& node, BlockList& list) {
  if (!node.Coord.Valid()) return;
  auto comesLater = [&](auto* other) { return other->Coord.y < node.Coord.y || other->Coord.x > node.Coord.x; };
  list.insert(std::ranges::find_if(list, comesLater), &node);
}
