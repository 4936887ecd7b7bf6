#include "engine/core/time/Workers.h"

#include <future>

#include "engine/Engine.h"
#include "engine/core/time/Replay.h"

namespace {

class WorkersTest : public EngineTest {};

TEST_F(WorkersTest, JobsOverlapAndAnswerOnTheMainThread) {
  auto first = std::make_shared<std::promise<int>>();
  Task<int> waits = Workers::Run([first] { return first->get_future().get(); });
  Task<> gives = Workers::Run([first] { first->set_value(5); });
  EXPECT_FALSE(gives.Done());
  FramesUntil(waits);
  EXPECT_EQ(waits.Get(), 5);
  FramesUntil(gives);  // the two jobs run on different threads, so `gives` may finish later than `waits`
}

TEST_F(WorkersTest, WorkerErrorsReachAwaiter) {
  Task<std::string> task = Workers::Run([]() -> std::string { throw std::runtime_error("on a worker"); });
  FramesUntil(task);
  EXPECT_THROW(task.Get(), std::runtime_error);

  Thread joined("one", [] { throw std::runtime_error("on a thread"); });
  EXPECT_THROW(joined.Join(), std::runtime_error);
  Thread("two", [] { throw std::runtime_error("that nobody joined"); });
  EXPECT_TRUE(TakeLogged("that nobody joined"));
}

TEST_F(WorkersTest, DeterministicModeDeliversResultsInOrderNextFrame) {
  SetDeterministic(true);
  std::string heard;
  auto ask = [&heard](char name, int milliseconds) -> Task<> {
    co_await Workers::Run([milliseconds] { std::this_thread::sleep_for(std::chrono::milliseconds(milliseconds)); });
    heard += name;
  };
  Task<> slow = ask('s', 20), quick = ask('q', 0);
  EXPECT_EQ(heard, "") << "the result was delivered inside the call";
  Frames();
  EXPECT_EQ(heard, "sq");
  SetDeterministic(false);
}

TEST_F(WorkersTest, PendingWorkerJobsFinishBeforeShutdown) {
  std::atomic<int> done = 0;
  std::atomic<bool> ending = false;
  // Each job blocks its thread until the application is about to end, so most of the 50 are still queued then.
  auto work = [&] {
    while (!ending) std::this_thread::yield();
    std::this_thread::sleep_for(std::chrono::milliseconds(2));
    ++done;
  };
  for (int job = 0; job < 50; ++job) Workers::Run(work);
  ending = true;
  Application::End();
  EXPECT_EQ(done, 50);
}

}  // namespace
