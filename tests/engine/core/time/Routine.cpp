#include "engine/Engine.h"

namespace {

/// Tests with routines that record their steps, such as "left begins" and "left ends".
class RoutineTest : public EngineTest {
 public:
  using Steps = std::vector<std::string>;

  Routine Wait(std::string name, float seconds) {
    steps.push_back(name + " begins");
    co_await Seconds(seconds);
    steps.push_back(name + " ends");
  }
  Routine Fail(int frames) {
    while (frames-- > 0) co_await NextFrame();
    throw std::runtime_error("torn");
  }
  Running Start(Routine routine) { return host.Start(std::move(routine)); }
  Steps Taken() { return std::exchange(steps, {}); }

  RoutineHost host;
  Steps steps;
  bool flag = false;
};

TEST_F(RoutineTest, EachWaitEndsInItsFramePhase) {
  using Place = std::pair<FramePhase, const char*>;
  for (auto [phase, name] : {Place{FramePhase::FixedSteps, "fixed"}, Place{FramePhase::Steps, "step"},
                             Place{FramePhase::LateSteps, "late"}, Place{FramePhase::Layout, "layout"}})
    Application::AddStep(phase, name, [this, name = name] { steps.push_back(name); });
  auto run = [](RoutineTest* test) -> Routine {
    test->steps.push_back("first step");
    co_await NextFrame();
    test->steps.push_back("next frame");
    co_await NextFixedStep();
    test->steps.push_back("next fixed step");
    co_await FrameEnd();
    test->steps.push_back("frame end");
    co_await FrameEnd();
    test->steps.push_back("another frame end");
  };
  Running running = Start(run(this));
  EXPECT_EQ(Taken(), (Steps{"first step"}));
  Frames(1, 0.01);
  EXPECT_EQ(Taken(), (Steps{"step", "next frame", "late", "layout"}));
  Frames(1, 0.01);
  EXPECT_EQ(Taken(), (Steps{"fixed", "next fixed step", "step", "late", "frame end", "layout"}));
  EXPECT_FALSE(running.Done());
  Frames(1, 0.01);
  EXPECT_EQ(Taken(), (Steps{"step", "late", "another frame end", "layout"}));
  EXPECT_TRUE(running.Done());
}

TEST_F(RoutineTest, WaitsUseGameOrRealClock) {
  auto real = [](RoutineTest* test) -> Routine {
    co_await RealSeconds(0.2f);
    test->steps.push_back("real");
  };
  Start(Wait("none", 0));
  Start(Wait("game", 0.3f));
  Start(real(this));
  Taken();
  Frames(2, 0.1);
  EXPECT_EQ(Taken(), (Steps{"none ends", "real"}));
  Clock::SetTimeScale(0);
  Frames(10, 0.1);
  EXPECT_EQ(Taken(), Steps{});
  Clock::SetTimeScale(0.5f);
  Frames(1, 0.1);
  EXPECT_EQ(Taken(), Steps{});
  Frames(1, 0.1);
  EXPECT_EQ(Taken(), (Steps{"game ends"}));
}

TEST_F(RoutineTest, AwaitedRoutinesRunToTheirEnd) {
  auto run = [](RoutineTest* test) -> Routine {
    co_await test->Wait("inner", 0);
    co_await All(test->Wait("left", 0), test->Wait("right", 0.05f));
    test->steps.push_back("both");
    Running other = test->Start(test->Wait("other", 0));
    co_await other;
    test->steps.push_back("after other");
    co_await Until([test] { return test->flag; });
    test->steps.push_back("flag");
  };
  Start(run(this));
  Frames(1, 0.04);
  EXPECT_EQ(Taken(), (Steps{"inner begins", "inner ends", "left begins", "right begins"}));
  Frames(1, 0.04);
  EXPECT_EQ(Taken(), (Steps{"left ends"}));
  Frames(1, 0.04);
  EXPECT_EQ(Taken(), (Steps{"right ends", "both", "other begins"}));
  Frames(1, 0.04);
  EXPECT_EQ(Taken(), (Steps{"other ends", "after other"}));  // the waiting routine continues in the same frame
  Frames(3);
  flag = true;
  Frames(1);
  EXPECT_EQ(Taken(), (Steps{"flag"}));
}

TEST_F(RoutineTest, RoutineStoppedFromInsideFinishesItsStep) {
  struct Guard {
    RoutineTest* test;
    ~Guard() { test->steps.push_back("freed"); }
  };
  auto run = [](RoutineTest* test) -> Routine {
    Guard guard{test};
    co_await NextFrame();
    test->host.StopAll();
    test->steps.push_back("runs on");
    co_await NextFrame();
    test->steps.push_back("too far");
  };
  auto follow = [](RoutineTest* test, Running stopped) -> Routine {
    co_await stopped;
    test->steps.push_back("counts as ended");
  };
  RoutineHost other;
  Running running = Start(run(this));
  other.Start(follow(this, running));
  Frames(2);
  EXPECT_EQ(Taken(), (Steps{"runs on", "freed", "counts as ended"}));

  running = Start(run(this));
  running.Stop();  // ends the routine while it waits; the second call does nothing
  running.Stop();
  EXPECT_EQ(Taken(), (Steps{"freed"}));
  Frames(2);
  EXPECT_EQ(Taken(), Steps{});
}

TEST_F(RoutineTest, RoutineErrorsReachAwaiterOrAreLogged) {
  auto run = [](RoutineTest* test) -> Routine {
    for (int way = 0; way < 4; ++way) {
      try {
        if (way == 0) co_await test->Fail(0);
        if (way == 1) co_await test->Fail(1);
        if (way == 2) co_await All(test->Wait("side", 9), test->Fail(1));
        if (way == 3) co_await test->Start(test->Fail(1));
      } catch (std::runtime_error& error) {
        test->steps.push_back(error.what());
      }
    }
    co_await Until([]() -> bool { throw std::logic_error("no test"); });
  };
  Start(run(this));
  Frames(6);
  EXPECT_EQ(Taken(), (Steps{"torn", "torn", "side begins", "torn", "torn"}));
  EXPECT_TRUE(TakeLogged("std::logic_error: no test"));

  Start(Fail(1));
  Running next = Start(Wait("next", 0));
  Frames(1);
  EXPECT_TRUE(next.Done());
  EXPECT_TRUE(TakeLogged("RoutineTest::Fail(int)"));
}

/// Counts its live copies. The count must return to 0 wherever a routine is stopped. Otherwise the compiler has
/// forgotten to destroy something that the routine holds.
struct Held {
  Held() { ++Count; }
  Held(const Held&) { ++Count; }
  ~Held() { --Count; }
  bool Yes() const { return text.size() > 20; }
  std::string text = "a text that needs memory of its own";
  static inline int Count = 0;
};
struct HeldPair {
  int number;
  Held held;
};
Routine Take(HeldPair pair, std::function<bool()> test = [held = Held()] { return held.Yes(); }) {
  co_await Until(test);
  co_await NextFrame();
  if (pair.number < 0) throw Held();
}
Task<Held> Give() {
  co_await NextFrame();
  co_return Held();
}
Routine AwaitInAllStatementKinds() {
  Held outer;
  co_await Take({1, Held()});
  co_await All(Take({2, outer}), Take(HeldPair{3, Held()}, [outer] { return outer.Yes(); }));
  if (Held given = co_await Give(); given.Yes() && (co_await Give()).Yes()) co_await NextFrame();
  for (const Held& one : std::vector<Held>(2)) {
    co_await Until([copy = one] { return copy.Yes(); });
    co_await NextFrame();
  }
  Held chosen = outer.Yes() ? co_await Give() : Held();
  std::optional<Held> caught;
  try {
    co_await Take({-1, chosen});
  } catch (const Held& thrown) {
    caught = thrown;
  }
  co_await Take({4, caught.value()});
}

TEST_F(RoutineTest, StoppedRoutineFreesItsResources) {
  int frames = 0;
  for (bool done = false; !done; ++frames) {
    Running running = Start(AwaitInAllStatementKinds());
    Frames(frames);
    done = running.Done();
    running.Stop();
    Frames(2);  // the routine has started tasks, which run on for two frames after the routine was stopped
    EXPECT_EQ(Held::Count, 0) << "stopped after " << frames << " frames";
  }
  EXPECT_GT(frames, 10);
}

/// A clock like the puzzle's: it only moves when its owner sets `now`.
struct OwnClock : RoutineClock {
  void StartTiming(class Wait& wait) override {
    wait.due = now + (wait.What() == Wait::For::Seconds ? wait.Length() : 0);
  }
  bool IsOver(class Wait& wait) override {
    if (now < 0) throw std::runtime_error("time runs backwards");
    return wait.due <= now && wait.Ready();
  }
  double now = 0;
};

TEST_F(RoutineTest, RunnerUsesOwnClockAndFreesItsRoutines) {
  OwnClock clock;
  auto runner = std::make_unique<RoutineRunner>(clock);
  auto held = std::make_shared<int>(), seen = std::make_shared<int>();
  auto run = [](std::shared_ptr<int> hold, std::shared_ptr<int> count) -> Routine {
    co_await Seconds(0.5f);
    ++*count;
    while (hold) co_await NextFrame(), ++*count;
  };
  runner->Start(run(held, seen));
  clock.now = 0.4;
  runner->Step();
  EXPECT_EQ(*seen, 0);
  clock.now = 0.5;
  runner->Step();
  runner->Step();
  EXPECT_EQ(*seen, 2);
  Frames(3);
  EXPECT_EQ(*seen, 2);

  // A routine destroys the RoutineRunner that runs it, as the end of a level does.
  auto drop = [](std::unique_ptr<RoutineRunner>* all) -> Routine {
    co_await NextFrame();
    all->reset();
  };
  runner->Start(drop(&runner));
  runner->Step();
  EXPECT_EQ(runner, nullptr);
  EXPECT_EQ(held.use_count(), 1);

  RoutineRunner other(clock);
  Running broken = other.Start(Wait("broken", 0));
  clock.now = -1;
  other.Step();
  EXPECT_TRUE(broken.Done() && TakeLogged("time runs backwards"));
}

}  // namespace
