#include "puzzle/play/records/PuzzleClockAccess.h"

#include "framework/timers/FrameLogicTimer.h"
#include "puzzle/play/run/PuzzleGameMain.h"

PuzzleClockAccess::~PuzzleClockAccess() { Close(); }

void PuzzleClockAccess::Post(std::function<void()> step) const {
  Application::Post([open = _open, step = std::move(step)] {
    if (!*open || !PuzzleGameMain::IsGamePlaying()) return;
    FrameLogicTimer::Instance()->StartTimer(0, [open, step] {
      if (*open) step();
    });
  });
}

void PuzzleClockAccess::Close() { *_open = false; }
