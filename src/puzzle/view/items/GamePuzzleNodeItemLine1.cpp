#include "puzzle/view/items/GamePuzzleNodeItemLine1.h"

#include "framework/timers/FrameLogicTimer.h"
#include "puzzle/model/pops/PuzzlePoppingMethod.h"

// TODO: its two looks, its fade and its glow.
void GamePuzzleNodeItemLine1::DoPop(PuzzlePoppingMethod& method, Callback<void()> finishCallBack) {
  GamePuzzleNodeItem::DoPop(method, nullptr);
  FrameLogicTimer::Instance()->StartTimer(_startDropOutDelay, finishCallBack);
}
