#pragma once
#include "engine/Engine.h"
#include "framework/timers/FrameLogicTimer.h"
#include "framework/timers/PuzzleTimer.h"
#include "framework/timers/TesselCoroutine.h"

/// Tests with the puzzle's clock, timers and routines.
class PuzzleLevelTest : public EngineTest {
 protected:
  void SetUp() override {
    EngineTest::SetUp();
    timers = FrameLogicTimer::Instance();
    runner = TesselCoroutine::Instance();
  }
  void TearDown() override {
    EndLevel();
    Frames();
    EngineTest::TearDown();
  }
  void EndLevel() {
    PuzzleTimer::Instance()->Destroy();
    FrameLogicTimer::Instance()->Destroy();
    TesselCoroutine::Instance()->Destroy();
  }
  /// Advances the clock, the timers and the routines by this time, in the same order as a level does. Returns what
  /// Note() has recorded meanwhile.
  std::string Step(float seconds) {
    noted.clear();
    PuzzleTimer::Instance()->Update(seconds);
    FrameLogicTimer::Instance()->Update(PuzzleTimer::deltaTime(), PuzzleTimer::time());
    TesselCoroutine::Instance()->Update(PuzzleTimer::time());
    return noted;
  }
  Callback<void()> Note(char letter) {
    return [this, letter] { noted += letter; };
  }

  Ref<FrameLogicTimer> timers;
  Ref<TesselCoroutine> runner;
  std::string noted;
};
