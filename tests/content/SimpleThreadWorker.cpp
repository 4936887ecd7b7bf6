#include "content/SimpleThreadWorker.h"

#include "engine/Engine.h"

namespace {

class SimpleThreadWorkerTest : public EngineTest {};

TEST_F(SimpleThreadWorkerTest, WorkerReportsResultOnceOnMainThread) {
  for (bool fails : {false, true}) {
    std::vector<bool> told;
    Answer<> ended;
    Task<> end = ended.Task();
    SimpleThreadWorker::StartWork(
        [fails] {
          if (fails) throw std::runtime_error("a torn archive");
        },
        [&](bool succeeded) {
          EXPECT_TRUE(Application::OnMainThread());
          told.push_back(succeeded);
          ended.Give();
        });
    FramesUntil(end);
    Frames(2);
    EXPECT_EQ(told, std::vector{!fails});
    EXPECT_EQ(TakeLogged("a torn archive"), fails);
  }
}

}  // namespace
