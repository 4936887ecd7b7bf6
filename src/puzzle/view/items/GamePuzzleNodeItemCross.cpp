#include "puzzle/view/items/GamePuzzleNodeItemCross.h"

#include "framework/timers/FrameLogicTimer.h"
#include "puzzle/model/pops/PuzzlePoppingMethod.h"

// TODO: its animator rests meanwhile.
float GamePuzzleNodeItemCross::ShowAsMerge() { return GamePuzzleNodeItem::ShowAsMerge() + 0.1f; }

// TODO: its planes get ready, with their sound.
void GamePuzzleNodeItemCross::DoPop(PuzzlePoppingMethod& method, Callback<void()> finishCallBack) {
  _dieDelay = 0;
  GamePuzzleNodeItem::DoPop(method, nullptr);
  FrameLogicTimer::Instance()->StartTimer(PopDelay >= 0 ? PopDelay : _startDropOutDelay, finishCallBack);
}
