/*
 * Puts the pop on a timer with delay 0 instead of popping inside CheckPop, and tests the piece
 * again when the timer fires.
 */
#include "puzzle/elements/nodes/PuzzleNodeCherry.h"

#include "framework/timers/FrameLogicTimer.h"
#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/pops/PuzzlePopGroupSelf.h"

PuzzleNodeCherry::PuzzleNodeCherry(const NodeKey& key, PuzzleBlockInstance& block) : PuzzleNodeBasic(key, block) {}

void PuzzleNodeCherry::CheckPop() { FrameLogicTimer::Instance()->StartTimer(0, {this, &PuzzleNodeCherry::PopIfFree}); }

void PuzzleNodeCherry::PopIfFree() {
  // The piece may have lost its view or cell since CheckPop. If there is jelly, nothing is
  // scheduled again, so another CheckPop is needed once the jelly is gone.
  if (SceneNode && StayingBlock && !StayingBlock->IsJellyStayingBlock()) PuzzlePopGroupSelf::CreateAndPop(*this, true);
}

PuzzleNodeEmptyCherry::PuzzleNodeEmptyCherry(const NodeKey& key, PuzzleBlockInstance& block)
    : PuzzleNodeCherry(key, block) {}
