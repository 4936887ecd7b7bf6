#include "engine/core/time/Task.h"

#include "engine/Engine.h"

namespace {

class TaskTest : public EngineTest {
 public:
  Task<std::string> Load(std::string name) {
    std::string text = co_await answers[name].Task();
    if (text.empty()) throw std::runtime_error("no " + name);
    loaded.push_back(name);
    co_return text;
  }
  Task<> LoadAndRecord(std::string name) {
    std::string text = co_await Load(name);
    used.push_back(text);
  }
  std::map<std::string, Answer<std::string>> answers;
  std::vector<std::string> loaded, used;
};

TEST_F(TaskTest, TasksContinueInOrderOfResults) {
  Task<> a = LoadAndRecord("a"), b = LoadAndRecord("b");
  Frames(2);
  Application::Post([this] { answers["b"].Give("second"); });
  Application::Post([this] { answers["a"].Give("first"); });
  EXPECT_FALSE(a.Done());
  Frames(1);
  EXPECT_EQ(used, (std::vector<std::string>{"second", "first"}));
  EXPECT_TRUE(a.Done() && b.Done());
}

TEST_F(TaskTest, TaskErrorsReachAwaiterOrAreLogged) {
  auto caught = [](TaskTest* test) -> Task<int> {
    try {
      co_await test->Load("x");
    } catch (std::exception& error) {
      test->used.push_back(error.what());
    }
    co_return 7;
  };
  Task<int> task = caught(this);
  answers["x"].Give("");
  EXPECT_EQ(task.Get(), 7);
  EXPECT_EQ(used, (std::vector<std::string>{"no x"}));

  LoadAndRecord("y");
  answers["y"].Fail(std::make_exception_ptr(std::logic_error("cut off")));
  EXPECT_TRUE(TakeLogged("std::logic_error: cut off"));
}

TEST_F(TaskTest, UnsharedTaskResultIsMovedNotCopied) {
  struct Heavy {
    Heavy() = default;
    Heavy(Heavy&&) = default;
    Heavy(const Heavy& other) : copies(other.copies + 1) {}
    int copies = 0;
  };
  Answer<Heavy> answer;
  Task<Heavy> kept = answer.Task();
  int copies[3] = {};
  auto use = [](Task<Heavy> kept, int* copies) -> Task<> {
    auto make = []() -> Task<Heavy> {
      co_await NextFrame();
      co_return Heavy();
    };
    copies[0] = (co_await make()).copies;
    copies[1] = (co_await kept).copies;
    auto only = []() -> Task<std::unique_ptr<int>> { co_return std::make_unique<int>(5); };
    copies[2] = *co_await only();
  };
  use(kept, copies);
  Frames(1);
  answer.Give();
  EXPECT_EQ(copies[0], 0);
  EXPECT_EQ(copies[1], 1);
  EXPECT_EQ(copies[2], 5);
}

TEST_F(TaskTest, RoutinesAndTasksCanAwaitEveryOperationType) {
  struct Transfer : Tracked {
    bool Done() const { return done; }
    bool done = false;
  };
  auto transfer = std::make_unique<Transfer>(), aborted = std::make_unique<Transfer>();
  auto routine = [](TaskTest* test, Transfer* one, Ref<Transfer> gone) -> Routine {
    co_await *one;
    co_await gone;
    test->used.push_back(co_await test->Load("z"));
  };
  auto task = [](TaskTest* test, Running running) -> Task<> {
    co_await running;
    test->used.push_back("ended");
  };
  RoutineHost host;
  Running running = host.Start(routine(this, transfer.get(), aborted.get()));
  task(this, running);
  Frames(1);
  transfer->done = true;
  Frames(1);
  aborted = nullptr;
  Frames(1);
  answers["z"].Give("text");
  EXPECT_TRUE(used.empty());  // the task has its result, but the routine that waits for it continues in the next frame
  Frames(2);
  EXPECT_EQ(used, (std::vector<std::string>{"text", "ended"}));
}

TEST_F(TaskTest, EndsWithTheApplication) {
  auto held = std::make_shared<int>();
  auto wait = [](std::shared_ptr<int> hold) -> Task<> {
    while (hold) co_await Seconds(1);
  };
  wait(held);
  Frames(1);
  EXPECT_EQ(held.use_count(), 2);
  Application::End();
  EXPECT_EQ(held.use_count(), 1);
}

}  // namespace
