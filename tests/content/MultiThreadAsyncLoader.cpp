#include "content/MultiThreadAsyncLoader.h"

#include "engine/Engine.h"

namespace {

class MultiThreadAsyncLoaderTest : public EngineTest {};

TEST_F(MultiThreadAsyncLoaderTest, JobsAndTheirCallbacksKeepTheirOrder) {
  std::vector<std::string> done, told;
  Answer<> last;
  auto tell = [&](const char* job) {
    return [&told, job](bool succeeded) { told.push_back(job + std::string(succeeded ? " done" : " failed")); };
  };
  auto loader = MultiThreadAsyncLoader::Instance();
  loader->StartWork([&] { done.push_back("first"); }, tell("first"));
  loader->StartWork([] { throw std::runtime_error("a torn sheet"); }, tell("second"));
  loader->StartWork([&] { done.push_back(Application::OnMainThread() ? "here" : "third"); });
  loader->StartWork([] {},
                    [&](bool) {
                      loader->StartWork([&] { done.push_back("fourth"); }, [&](bool) { last.Give(); });
                      throw std::runtime_error("a torn callback");
                    });
  loader->StartWork([] {}, tell("fifth"));
  EXPECT_TRUE(told.empty());
  FramesUntil(last.Task());
  EXPECT_EQ(done, (std::vector<std::string>{"first", "third", "fourth"}));
  EXPECT_EQ(told, (std::vector<std::string>{"first done", "second failed", "fifth done"}));
  EXPECT_TRUE(TakeLogged("a torn sheet"));
  EXPECT_TRUE(TakeLogged("a torn callback"));
}

TEST_F(MultiThreadAsyncLoaderTest, PendingJobsFinishBeforeShutdown) {
  int done = 0;
  for (int job = 0; job < 50; ++job) MultiThreadAsyncLoader::Instance()->StartWork([&done] { ++done; });
  Application::End();
  EXPECT_EQ(done, 50);
}

}  // namespace
