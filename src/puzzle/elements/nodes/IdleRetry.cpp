#include "puzzle/elements/nodes/IdleRetry.h"

#include "puzzle/model/nodes/PuzzleNodeInstance.h"
#include "puzzle/model/pops/PuzzlePopGroupSelf.h"
#include "puzzle/play/run/PuzzleGameMain.h"

void IdleRetry::Start(PuzzleNodeInstance& node) {
  Stop();
  _waitingRoutine = GameMain::Instance()->StartRoutine(crWaitForAllIdle(&node));
}

void IdleRetry::Stop() { _waitingRoutine.Stop(); }

Routine IdleRetry::crWaitForAllIdle(Ref<PuzzleNodeInstance> node) {
  while (!PuzzleGameMain::GameStatistics()->AllBlocksIdle()) co_await NextFrame();
  co_await FrameEnd();
  if (node && node->SceneNode && node->StayingBlock) PuzzlePopGroupSelf::CreateAndPop(*node, false);
}
