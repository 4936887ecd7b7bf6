#include "puzzle/elements/items/PuzzleItemNodeAllAll.h"

//INC

PuzzleItemNodeAllAll::PuzzleItemNodeAllAll(const NodeKey& key, PuzzleBlockInstance& block)
    : PuzzleItemNodeInstance(key, block, {}, PopPattern::All) {}

void PuzzleItemNodeAllAll::TriggerItemPop() {
  ParentBoard()->LockAll();
  FrameLogicTimer::Instance()->StartTimer(0.5f, {ParentBoard(), &PuzzleBoard::UnLockAll});
  PuzzleItemNodeInstance::TriggerItemPop();
}
