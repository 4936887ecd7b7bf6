#include "puzzle/elements/items/PuzzleItemNodeSuperGun.h"

//INC

PuzzleItemNodeSuperGun::PuzzleItemNodeSuperGun(const NodeKey& key, PuzzleBlockInstance& block, ItemKey itemKey, PopPattern pattern)
    : PuzzleItemNodeInstance(key, block, std::move(itemKey), pattern) {}

void PuzzleItemNodeSuperGun::TriggerSuperItem(NodeType) {
  if (SceneNode) SceneNode->Kill();
}
