#include "puzzle/view/items/GamePuzzleNodeItemLine1.h"

//INC

// TODO: its two looks, its fade and its glow.
void GamePuzzleNodeItemLine1::DoPop(PuzzlePoppingMethod& method, Callback<void()> finishCallBack) {
  GamePuzzleNodeItem::DoPop(method, nullptr);
  FrameLogicTimer::Instance()->StartTimer(_startDropOutDelay, finishCallBack);
}
