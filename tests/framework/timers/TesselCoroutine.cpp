#include "framework/timers/TesselCoroutine.h"

#include "framework/PuzzleLevel.h"

namespace {

Routine Count(std::string* log, char letter, int steps) {
  for (int step = 0; step < steps; ++step) {
    *log += letter;
    co_await NextFrame();
  }
}

Routine WaitTwice(std::string* log, float seconds) {
  co_await TesselWaitForSeconds(seconds);
  *log += '1';
  co_await TesselWaitForSeconds(seconds);
  *log += '2';
}

Routine Fail(std::string* log) {
  *log += '!';
  co_await NextFrame();
  throw std::runtime_error("a step broke");
}

Routine Hold(std::shared_ptr<void>) { co_await TesselWaitForSeconds(9); }

class PuzzleRoutines : public PuzzleLevelTest {};

TEST_F(PuzzleRoutines, CoroutineRunsFirstStepImmediately) {
  runner->StartCoroutine(Count(&noted, 'a', 2));
  EXPECT_EQ(noted, "a");
  EXPECT_EQ(Step(0), "a");
  EXPECT_EQ(Step(0), "");
}

TEST_F(PuzzleRoutines, CoroutineWaitsUsePuzzleClock) {
  Step(10);
  runner->StartCoroutine(WaitTwice(&noted, 0.5f));
  Frames(5, 1);
  EXPECT_EQ(Step(0), "");
  EXPECT_EQ(Step(0.25f), "");
  EXPECT_EQ(Step(0.25f), "1");
  EXPECT_EQ(Step(3), "2");
}

/// Routines run in the order of their slots, and a new routine takes the slot that was freed last. Replays depend on
/// this order.
TEST_F(PuzzleRoutines, CoroutinesRunInSlotOrder) {
  runner->StartCoroutine(Count(&noted, 'a', 9));
  TesselCoroutineIndex b = runner->StartCoroutine(Count(&noted, 'b', 9));
  TesselCoroutineIndex c = runner->StartCoroutine(Count(&noted, 'c', 9));
  runner->StartCoroutine(Count(&noted, 'd', 9));
  EXPECT_EQ(Step(0), "abcd");
  runner->StopCoroutine(b), runner->StopCoroutine(c);
  EXPECT_EQ(Step(0), "ad");
  runner->StartCoroutine(Count(&noted, 'e', 9)), runner->StartCoroutine(Count(&noted, 'f', 9));
  EXPECT_EQ(Step(0), "afed");
}

TEST_F(PuzzleRoutines, NewCoroutineCanBeStoppedImmediately) {
  runner->StopCoroutine(runner->StartCoroutine(Count(&noted, 'a', 3)));
  runner->StopCoroutine(runner->StartCoroutine(Count(&noted, 'b', 0)));
  EXPECT_EQ(Step(0), "");
}

TEST_F(PuzzleRoutines, DestructorOfStoppedCoroutineMayStopAnother) {
  TesselCoroutineIndex other = runner->StartCoroutine(Count(&noted, 'b', 9));
  std::shared_ptr<void> held(nullptr, [&](void*) { runner->StopCoroutine(other); });
  TesselCoroutineIndex holder = runner->StartCoroutine(Hold(std::move(held)));
  EXPECT_EQ(Step(0), "b");
  runner->StopCoroutine(holder);
  EXPECT_EQ(Step(0), "");
}

TEST_F(PuzzleRoutines, FailingStepEndsOnlyItsCoroutine) {
  runner->StartCoroutine(Fail(&noted));
  runner->StartCoroutine(Count(&noted, 'b', 3));
  EXPECT_EQ(Step(0), "b");
  EXPECT_TRUE(TakeLogged("a step broke"));
  EXPECT_EQ(Step(0), "b");
}

using RoutinesOfTwoLevels = EngineTest;

TEST_F(RoutinesOfTwoLevels, PreviousLevelCannotStopNewCoroutines) {
  std::string log;
  auto end = []() -> Routine {
    co_await NextFrame();
    TesselCoroutine::Instance()->Destroy();
  };
  TesselCoroutineIndex old = TesselCoroutine::Instance()->StartCoroutine(end());
  TesselCoroutine::Instance()->StartCoroutine(Count(&log, 'a', 9));
  TesselCoroutine::Instance()->Update(1);
  TesselCoroutine::Instance()->StartCoroutine(Count(&log, 'b', 9));
  TesselCoroutine::Instance()->StopCoroutine(old);
  TesselCoroutine::Instance()->Update(2);
  EXPECT_EQ(log, "abb");
}

}  // namespace
