#include "engine/core/time/SpareTime.h"

#include "engine/Engine.h"
#include "engine/script/Scripts.h"

namespace {

constexpr double Millisecond = 0.001;

struct SpareTimeTest : EngineTest {
  void SetUp() override {
    EngineTest::SetUp();
    Application::AddStep(FramePhase::Draw, "work", [this] { time->Advance(work * Millisecond); });
  }
  /// A task with this many steps of 0.4 ms. Each frame has 1 ms of spare time. A new step starts as long as any of it
  /// is left, so three steps run in a frame.
  Task<> Chore(char name, int steps) {
    while (steps-- > 0) {
      co_await SpareTime();
      time->Advance(0.4 * Millisecond);
      done += name;
    }
  }
  std::string Frame(double milliseconds) {
    work = milliseconds;
    Frames();
    return std::exchange(done, {});
  }
  double work = 0;
  std::string done;
};

TEST_F(SpareTimeTest, SpareTimeWorkRunsInOrderInIdleFrames) {
  Chore('a', 5), Chore('b', 100);
  EXPECT_EQ(done, "");
  EXPECT_EQ(Frame(0), "aaa");
  EXPECT_EQ(Frame(2), "") << "spare-time work ran in a busy frame";
  EXPECT_EQ(Frame(0.7), "a");
  EXPECT_EQ(Frame(0), "abb");
  SpareTime::Hurry hurry;
  EXPECT_GT(Frame(5).size(), 20u);
}

TEST_F(SpareTimeTest, SlowDeviceStillGetsSpareTime) {
  Chore('a', 100);
  Frame(30), Frame(30);
  EXPECT_EQ(Frame(30), "aaa");
  EXPECT_EQ(Frame(300), "");
  EXPECT_EQ(Frame(32), "") << "one slow frame changed the usual frame time";
}

TEST_F(SpareTimeTest, PendingSpareTimeWorkIsDroppedAtShutdown) {
  Chore('a', 1);
  TearDown(), SetUp();
  EXPECT_EQ(Frame(0), "");
}

TEST_F(SpareTimeTest, ScriptGarbageIsCollectedInSpareTime) {
  bool collectedInIt = false;
  ScriptGlobal<ScriptTable>("_G").Set("Collected", Callback<void()>([&] { collectedInIt = SpareTime::IsRunning(); }));
  Scripts::CollectAllGarbage();
  // Creates garbage until Lua uses 60% more memory. Lua itself would only collect it at 100%, but the engine must
  // collect it in a frame with spare time.
  RunScript(R"(setmetatable({}, { __gc = function() Collected() end })
               local most = collectgarbage("count") * 1.6
               while collectgarbage("count") < most do local litter = {} end)",
            "litter");
  Frames(2);
  EXPECT_TRUE(collectedInIt);
  Scripts::CollectAllGarbage();
  ScriptGlobal<ScriptTable>("_G").Set("Collected", nullptr);
}

}  // namespace
