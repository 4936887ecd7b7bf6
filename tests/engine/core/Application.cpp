/*
 * Checks the frame loop of the engine that the fixture has started. Steps are registered or posted
 * first and run when Frames() moves the time. Several tests note what ran in the fixture's
 * `order`, so that one comparison covers both which steps ran and in what sequence. Exceptions
 * thrown inside steps end up in the log, and a test has to take those lines out with TakeLogged(),
 * or TearDown() fails it.
 */
#include "engine/core/Application.h"

#include "engine/Engine.h"
#include "engine/core/Witness.h"
#include "engine/files/Preferences.h"
#include "engine/script/Scripts.h"

namespace {

class ApplicationTest : public EngineTest {
 public:
  void OnError(const std::string& name, const std::string& reason, const std::string&) {
    errors.push_back(name + ": " + reason);
    // Throws for one reason only, which shows what happens when an error listener fails itself.
    if (reason == "in a listener") throw std::runtime_error("of errors");
  }
  std::vector<std::string> errors;
  std::vector<int> order;
};

TEST_F(ApplicationTest, StepsRunByPhaseThenRegistrationOrder) {
  std::vector<int> expected;
  // Registers the phases from last to first, so that registration order alone can't give the
  // expected result. Each step adds phase * 2 + place: the two steps of phase 1 add 2 and 3.
  for (int phase = static_cast<int>(FramePhase::Count) - 1; phase >= 0; --phase)
    for (int place : {0, 1})
      Application::AddStep(static_cast<FramePhase>(phase), "", [=, this] { order.push_back(phase * 2 + place); });
  for (int at = 0; at < static_cast<int>(FramePhase::Count) * 2; ++at) expected.push_back(at);
  // A frame of 0.02 seconds is long enough for one fixed step, so that phase runs once too.
  Frames(1, 0.02);
  EXPECT_EQ(order, expected);
}

TEST_F(ApplicationTest, FixedStepsFollowScaledGameTime) {
  int fixed = 0;
  Application::AddStep(FramePhase::FixedSteps, "", [&] { ++fixed; });
  // Ten frames of 0.1 seconds make 1 second of game time, which holds 50 fixed steps of 0.02
  // seconds.
  Frames(10, 0.1);
  EXPECT_EQ(fixed, 50);
  EXPECT_FLOAT_EQ(Clock::Time(), 1);
  // At scale 0, game time and fixed steps stop, while real time goes on from 1 to 2 seconds and
  // the UTC ticks grow by one second.
  Clock::SetTimeScale(0);
  int64_t ticks = Clock::UtcTicks();
  Frames(10, 0.1);
  EXPECT_EQ(fixed, 50);
  EXPECT_EQ(Clock::Delta(), 0);
  EXPECT_FLOAT_EQ(Clock::RealDelta(), 0.1f);
  EXPECT_NEAR(Clock::Real(), 2, 1e-6);
  EXPECT_EQ(Clock::UtcTicks() - ticks, Clock::TicksPerSecond);
}

TEST_F(ApplicationTest, NoFrameRunsDuringAPause) {
  int steps = 0;
  Application::AddStep(FramePhase::Steps, "", [&] { ++steps; });
  int frame = Clock::Frame();
  Application::Pause(false);  // no effect, because the application isn't paused
  EXPECT_EQ(Clock::Frame(), frame);
  Application::Pause(true);
  // Entering the pause changes the frame number, although the registered step doesn't run.
  EXPECT_NE(Clock::Frame(), frame);
  Frames(3);
  EXPECT_EQ(steps, 0);
  Application::Pause(false);
  Frames(1);
  EXPECT_EQ(steps, 1);
}

TEST_F(ApplicationTest, ApplicationRunsOnThreadThatStartsIt) {
  const auto start = [this] { Application::Start({.persistentFolder = folder + "/data", .time = time}); };
  Application::End();
  bool runsScripts = false;
  std::thread([&] {
    start();
    Application::AddStep(FramePhase::Steps, "", [&] { runsScripts = ScriptGlobal<double>("math.pi") > 3; });
    Frames(1);
    Application::End();
  }).join();
  EXPECT_TRUE(runsScripts);
  EXPECT_FALSE(Application::OnMainThread());
  // TearDown() ends the application, so it has to be running on this thread again.
  start();
}

TEST_F(ApplicationTest, AnErrorEndsItsOwnStepOnly) {
  Application::Errors.Add({this, &ApplicationTest::OnError});
  Listeners<void()> listeners;
  listeners.Add([] { throw std::runtime_error("in a listener"); });
  listeners.Add([this] { order.push_back(1); });
  // The thrown value isn't a std::exception, so it is reported by its type, "int", with an empty
  // reason.
  Application::AddStep(FramePhase::Steps, "the broken step", [] { throw 7; });
  Application::AddStep(FramePhase::Steps, "", [&] { listeners.Raise(); });
  // Posted work runs before the Steps phase: this error comes first in `errors`, and 0 comes
  // before 1 in `order`.
  Application::Post([] { Ref<Tracked>()->Id(); });
  Application::Post([this] { order.push_back(0); });
  Frames(1);
  Application::Errors.Remove({this, &ApplicationTest::OnError});
  EXPECT_EQ(order, (std::vector<int>{0, 1}));
  EXPECT_EQ(errors, (std::vector<std::string>{"MissingObject: something that no longer exists was used",
                                              "int: ", "std::runtime_error: in a listener"}));
  EXPECT_TRUE(TakeLogged("of errors"));
  EXPECT_TRUE(TakeLogged("in the broken step") && TakeLogged("in a listener") && TakeLogged("no longer exists"));
}

TEST_F(ApplicationTest, PostedStepsRunInALaterFrameInOrder) {
  std::vector<Thread> threads;
  std::vector<int> last(4, -1);
  for (int thread = 0; thread < 4; ++thread)
    threads.emplace_back("poster", [&last, thread] {
      for (int count = 0; count < 500; ++count)
        Application::Post([&last, thread, count] {
          // Each thread's numbers must arrive without gaps or swaps. No order is expected between
          // threads.
          EXPECT_EQ(last[thread], count - 1);
          last[thread] = count;
        });
    });
  for (int frame = 0; frame < 50; ++frame) Frames(1);
  threads.clear();
  // This frame must come after the last post, or some of the 500 numbers would still be waiting.
  Frames(1);
  EXPECT_EQ(last, std::vector<int>(4, 499));

  Application::Post([this] {
    order.push_back(1);
    // Work posted by posted work waits for the next frame, so 2 is missing after the first one.
    Application::Post([this] { order.push_back(2); });
  });
  EXPECT_TRUE(order.empty());
  Frames(1);
  EXPECT_EQ(order, std::vector<int>{1});
  Frames(1);
  EXPECT_EQ(order, (std::vector<int>{1, 2}));
}

TEST_F(ApplicationTest, QuitFinishesFrameThenNotifiesAndSaves) {
  trial::Witness::Reset();
  SceneObject::Make("a")->Add<trial::Witness>();
  trial::Witness::Plans.Set("a quit", [this](auto&) {
    order.push_back(Application::Quitting());
    Preferences::SetInt("Coins", 7);
  });
  trial::Witness::Plans.Set("a off", [this](auto&) {
    Preferences::Load();  // reads the file again: the coins that were set in OnQuit() must be stored by now
    order.push_back(Preferences::GetInt("Coins"));
  });
  Application::AddStep(FramePhase::Steps, "", [] { Application::Quit(3); });
  Application::AddStep(FramePhase::LateSteps, "", [this] { order.push_back(Application::Quitting()); });
  Frames(1);
  // 0 comes from LateSteps, which still runs after Quit() and before Quitting() turns true; 1
  // comes from the quit notice, and 7 is the stored coin count.
  EXPECT_EQ(order, (std::vector<int>{0, 1, 7}));
  EXPECT_TRUE(Application::Quitting());
  EXPECT_EQ(Application::ExitCode(), 3);
  auto held = std::make_shared<int>();
  Application::Post([held] {});
  // Work posted after quitting is dropped at once: a kept callback would hold a second reference.
  EXPECT_EQ(held.use_count(), 1);
}

TEST_F(ApplicationTest, IdleFrameAllocatesNothing) {
  auto wait = []() -> Routine {
    while (true) {
      co_await NextFrame();
      co_await Seconds(0.03f);
      co_await FrameEnd();
    }
  };
  // The flag is a parameter because a coroutine copies its parameters, while captures would stay
  // in the lambda object. It never turns true, so this wait is still pending in every measured
  // frame.
  auto until = [](bool* flag) -> Task<> { co_await Until([flag] { return *flag; }); };
  bool flag = false;
  RoutineHost host;
  host.Start(wait());
  until(&flag);
  // Lets the routines go through their first waits before counting starts.
  Frames(5);
  EXPECT_EQ(Allocations([this] { Frames(60); }), 0);
}

}  // namespace
