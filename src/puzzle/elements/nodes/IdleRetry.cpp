/*
 * Runs one waiting routine for a piece and pops the piece when the board is idle and `hasRoom`
 * agrees. After a pop that doesn't stop the routine, the whole wait starts again.
 */
#include "puzzle/elements/nodes/IdleRetry.h"

#include "puzzle/model/nodes/PuzzleNodeInstance.h"
#include "puzzle/model/pops/PuzzlePopGroupSelf.h"
#include "puzzle/play/run/PuzzleGameMain.h"

void IdleRetry::Start(PuzzleNodeInstance& node, Callback<bool()> hasRoom) {
  Stop();
  _waitingRoutine = PuzzleGameMain::Instance()->StartRoutine(PopWhenIdleWithRoom(&node, std::move(hasRoom)));
}

void IdleRetry::Stop() { _waitingRoutine.Stop(); }

Routine IdleRetry::PopWhenIdleWithRoom(Ref<PuzzleNodeInstance> node, Callback<bool()> hasRoom) {
  for (;;) {
    co_await Seconds(node->BasicProp.PopInterval);  // until then, the cell ignores hits
    do {
      while (!PuzzleGameMain::GameStatistics()->AllBlocksIdle()) co_await NextFrame();
      co_await FrameEnd();
      // The piece may have lost its view or its cell during the waits, so this test comes before
      // `hasRoom` and the pop.
      if (!node || !node->SceneNode || !node->StayingBlock) co_return;
    } while (!hasRoom());
    PuzzlePopGroupSelf::CreateAndPop(*node, false);  // a successful pop calls Stop(), which ends this routine
  }
}
