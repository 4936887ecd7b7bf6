#include "puzzle/play/records/PuzzleClockDoor.h"

#include "framework/timers/FrameLogicTimer.h"
#include "puzzle/play/run/PuzzleGameMain.h"

PuzzleClockDoor::~PuzzleClockDoor() { Close(); }

void PuzzleClockDoor::Post(std::function<void()> step) const {
  Application::Post([open = _open, step = std::move(step)] {
    if (!*open || !PuzzleGameMain::IsGamePlaying()) return;
    FrameLogicTimer::Instance()->StartTimer(0, [open, step] {
      if (*open) step();
    });
  });
}

void PuzzleClockDoor::Close() { *_open = false; }
