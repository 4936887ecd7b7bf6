/*
 * Checks that raising events, running timers and fetching a singleton take no memory once
 * everything has warmed up.
 */
#include "engine/Engine.h"
#include "framework/Managers.h"
#include "framework/MarlowEventManager.h"
#include "framework/PuzzleLevel.h"
#include "framework/timers/FrameTimer.h"
#include "framework/timers/TimerUtility.h"

namespace {

using namespace MarlowFramework;

struct TickEvent : MarlowGameEvent {};

class HotPaths : public PuzzleLevelTest {
 protected:
  int heard = 0;
};

TEST_F(HotPaths, EventsAndTimersDoNotAllocate) {
  auto& bus = *MarlowEventManager::instance();
  engine::Callback<void(const TickEvent&)> listener = [&](const TickEvent&) { ++heard; };
  bus.AddListener(listener);
  // The delays spread from 0 to 0.49 seconds, so the timers do not all fall due in the same frame.
  for (int timer = 0; timer < 50; ++timer) {
    FrameTimer::Instance()->StartTimer(timer * 0.01f, [&] { ++heard; });
    FrameLogicTimer::Instance()->StartTimer(timer * 0.01f, [&] { ++heard; });
    TimerUtility::Instance()->LuaAdd("tick" + std::to_string(timer), 0.02f, 0, [&] { ++heard; }, {}, true, false, {});
  }
  auto frame = [&] {
    Frames(), Step(0.02f);
    for (int call = 0; call < 100; ++call) bus.Raise(TickEvent()), Staff::Steward::Instance()->Touch();
  };
  // Two unmeasured rounds let containers reach their working size first.
  frame(), frame();
  heard = 0;
  EXPECT_EQ(Allocations([&] { frame(), frame(), frame(); }), 0);
  // Three rounds of 100 raises account for exactly 300, so a higher number proves that timers
  // fired during the measurement too.
  EXPECT_GT(heard, 300);
  // The listener refers to this test, while the bus lives on after it.
  bus.RemoveListener(listener);
  TimerUtility::Instance()->CancelAllTimers();
}

}  // namespace
