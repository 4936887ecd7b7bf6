/*
 * Holds the board locked while a pop with the pattern All gets going.
 */
#include "puzzle/elements/items/PuzzleItemNodeAllAll.h"

#include "framework/timers/FrameLogicTimer.h"
#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/board/PuzzleBoard.h"

PuzzleItemNodeAllAll::PuzzleItemNodeAllAll(const NodeKey& key, PuzzleBlockInstance& block)
    : PuzzleItemNodeInstance(key, block, {}, PopPattern::All) {}

void PuzzleItemNodeAllAll::TriggerItemPop() {
  ParentBoard()->LockAll();
  // The unlock depends on this timer alone and doesn't wait for the pop to end.
  FrameLogicTimer::Instance()->StartTimer(0.5f, {ParentBoard().Get(), &PuzzleBoard::UnLockAll});
  PuzzleItemNodeInstance::TriggerItemPop();
}
