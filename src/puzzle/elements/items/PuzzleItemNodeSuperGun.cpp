/*
 * Leaves popping to the base class, which gets the area and the pattern. TriggerSuperItem() pops
 * no cells and does nothing without a view.
 */
#include "puzzle/elements/items/PuzzleItemNodeSuperGun.h"

#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/view/nodes/GamePuzzleNode.h"

PuzzleItemNodeSuperGun::PuzzleItemNodeSuperGun(const NodeKey& key, PuzzleBlockInstance& block, ItemKey itemKey,
                                               PopPattern pattern)
    : PuzzleItemNodeInstance(key, block, std::move(itemKey), pattern) {}

void PuzzleItemNodeSuperGun::TriggerSuperItem(NodeType) {
  if (SceneNode) SceneNode->Kill();
}
