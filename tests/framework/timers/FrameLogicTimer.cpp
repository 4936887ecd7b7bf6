#include "framework/timers/FrameLogicTimer.h"

#include "framework/PuzzleLevel.h"

namespace {

class LogicTimers : public PuzzleLevelTest {};

TEST_F(LogicTimers, FireByDueTimeThenInStartOrder) {
  timers->StartTimer(2, Note('c'));
  timers->StartTimer(1, Note('a'));
  timers->StartTimer(1, Note('b'));
  timers->StartTimer(3, Note('d'));
  EXPECT_EQ(Step(0.5f), "");
  EXPECT_EQ(Step(0.5f), "ab");
  EXPECT_EQ(Step(5), "cd");
}

TEST_F(LogicTimers, TimerChangesInCallbackApplyFromNextUpdate) {
  int later = 0, due = 0;
  timers->StartTimer(0, [&] {
    noted += 'a';
    timers->StartTimer(0, Note('x'));
    timers->StopTimer(due), timers->StopTimer(later);
  });
  due = timers->StartTimer(0, Note('b'));
  later = timers->StartTimer(0.1f, Note('c'));
  EXPECT_EQ(Step(0), "ab");
  EXPECT_EQ(Step(1), "x");
}

TEST_F(LogicTimers, DestructorOfStoppedActionMayStopOtherTimer) {
  int other = timers->StartTimer(1, Note('b'));
  std::shared_ptr<void> held(nullptr, [&](void*) { timers->StopTimer(other); });
  timers->StopTimer(timers->StartTimer(1, [held = std::move(held)] {}));
  EXPECT_EQ(Step(1), "");
}

TEST_F(LogicTimers, ZeroDelayRunsImmediatelyOnlyWithFlag) {
  timers->StartTimer(0, true, Note('a'));
  timers->StartTimer(-1, true, Note('b'));
  timers->StartTimer(0, false, Note('c'));
  EXPECT_EQ(noted, "ab");
  EXPECT_EQ(Step(0), "c");
}

TEST_F(LogicTimers, FailingActionDoesNotStopOtherTimers) {
  timers->StartTimer(0, [] { throw std::runtime_error("torn"); });
  timers->StartTimer(0, nullptr);
  timers->StartTimer(0, Note('b'));
  EXPECT_EQ(Step(0), "b");
  EXPECT_TRUE(TakeLogged("Timer Crash nothing"));
  EXPECT_TRUE(TakeLogged("Timer Crash ") && TakeLogged("torn") && TakeLogged("there is nothing to call"));
  EXPECT_EQ(Step(0), "");
}

TEST_F(LogicTimers, TimersOfPreviousLevelAreDropped) {
  int old = timers->StartTimer(1, Note('a'));
  Step(0.5f);
  EndLevel();
  int fresh = FrameLogicTimer::Instance()->StartTimer(1, Note('b'));
  EXPECT_NE(fresh, old);
  FrameLogicTimer::Instance()->StopTimer(old);
  EXPECT_EQ(Step(0.75f), "");
  EXPECT_EQ(Step(0.25f), "b");
}

TEST_F(LogicTimers, ClearingTimersStopsCurrentUpdate) {
  timers->StartTimer(0, [&] { timers->ClearALL(); });
  timers->StartTimer(0, Note('b'));
  EXPECT_EQ(Step(1), "");
}

}  // namespace
