#include "puzzle/elements/nodes/IdleRetry.h"

#include "puzzle/model/nodes/PuzzleNodeInstance.h"
#include "puzzle/model/pops/PuzzlePopGroupSelf.h"
#include "puzzle/play/run/PuzzleGameMain.h"

namespace {

bool IsBoardAtRest() { return PuzzleGameMain::GameStatistics()->AllBlocksIdle(); }

}  // namespace

void IdleRetry::Start(PuzzleNodeInstance& node, Callback<bool()> hasRoom) {
  Stop();
  _waitingRoutine = PuzzleGameMain::Instance()->StartRoutine(crWaitForAllIdle(&node, std::move(hasRoom)));
}

void IdleRetry::Stop() { _waitingRoutine.Stop(); }

Routine IdleRetry::crWaitForAllIdle(Ref<PuzzleNodeInstance> node, Callback<bool()> hasRoom) {
  co_await Seconds(node->BasicProp.PopInterval);  // its cell takes no hit sooner
  for (;;) {
    while (!IsBoardAtRest()) co_await NextFrame();
    co_await FrameEnd();
    if (!node || !node->SceneNode || !node->StayingBlock) co_return;
    if (hasRoom()) break;
    while (IsBoardAtRest()) co_await NextFrame();  // until then there is no more room than now
  }
  PuzzlePopGroupSelf::CreateAndPop(*node, false);
}
