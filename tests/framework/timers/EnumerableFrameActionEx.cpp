#include "framework/timers/EnumerableFrameActionEx.h"

#include "engine/Engine.h"
#include "framework/TaskSafeEx.h"
#include "framework/timers/TimedFetchItem.h"

namespace {

class SpreadWork : public EngineTest {
 protected:
  /// Starts work on this many items. Each item takes this many seconds.
  void Start(int items, double seconds) {
    EnumerableFrameActionEx::AttachEnumerableFrameAction(
        SceneObject::Make("host")->GetTransform(), std::vector<int>(items),
        [this, seconds](int) {
          ++handled;
          time->Advance(seconds);
        },
        [this] { ended = true; });
  }
  int handled = 0;
  bool ended = false;
};

TEST_F(SpreadWork, WorkStopsAtFrameTimeBudget) {
  Start(5, 0.007);
  EXPECT_EQ(handled, 2);
  Frames();
  EXPECT_EQ(handled, 4);
  Frames();
  EXPECT_TRUE(ended);
  EXPECT_EQ(handled, 5);
}

TEST_F(SpreadWork, SlowItemsRunOnePerFrameUnlessPaused) {
  Start(2, 1);
  EXPECT_EQ(handled, 1);
  Clock::SetTimeScale(0);
  Start(4, 1);
  EXPECT_EQ(handled, 5);
  EXPECT_TRUE(ended);
  ended = false;
  Start(0, 0);
  EXPECT_TRUE(ended);
}

TEST_F(SpreadWork, FireAndForgetErrorIsNotLogged) {
  Answer<int> answer;
  TaskSafeEx::FireAndForget(answer.Task());
  answer.Fail(std::make_exception_ptr(std::runtime_error("nobody minds")));
  Frames(2);
  EXPECT_FALSE(TakeLogged("nobody minds"));
}

TEST(TimedFetchItem, FetchIsNeededAfterIntervalUnlessStopped) {
  TimedFetchItem<int> item(2);
  EXPECT_FALSE(item.NeedFetch(0));
  EXPECT_TRUE(item.NeedFetch(0.1f));
  item.FetchWithoutStop(5, 1);
  EXPECT_FALSE(item.NeedFetch(3));
  EXPECT_TRUE(item.NeedFetch(3.5f));
  item.Fetch(6, 4);
  EXPECT_FALSE(item.NeedFetch(99));
  item.Reset(10);
  EXPECT_EQ(item.item, 0);
  EXPECT_TRUE(item.NeedFetch(12.5f));
}

}  // namespace
