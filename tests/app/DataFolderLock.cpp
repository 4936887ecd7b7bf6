#include "app/DataFolderLock.h"

#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <filesystem>

namespace {

using std::chrono::milliseconds;

struct DataHoldTest : testing::Test {
  std::string folder = mkdtemp((testing::TempDir() + "hold-XXXXXX").data());
  ~DataHoldTest() override { std::filesystem::remove_all(folder); }
};

TEST_F(DataHoldTest, SecondGameInSameDataFolderIsRefused) {
  const std::string data = folder + "/new/data";
  {
    DataFolderLock first(data);
    EXPECT_THROW(DataFolderLock(data + "/../data", milliseconds(0)), AlreadyRunning);
    DataFolderLock beside(folder + "/other", milliseconds(0));
  }
  DataFolderLock next(data, milliseconds(0));
}

TEST_F(DataHoldTest, LockIsReleasedDespiteRunningChildProcess) {
  auto hold = std::make_unique<DataFolderLock>(folder);
  const pid_t window = fork();
  if (window == 0) {
    pause();
    _exit(0);
  }
  hold.reset();
  // The process that was started above inherits the lock for a moment, and releases it when its program begins. So
  // allow up to a second for getting the lock.
  EXPECT_NO_THROW(DataFolderLock(folder, milliseconds(1000)));
  kill(window, SIGKILL);
  waitpid(window, nullptr, 0);
}

TEST_F(DataHoldTest, UnwritableDataFolderThrows) {
  EXPECT_THROW(DataFolderLock("/dev/null/data", milliseconds(0)), std::runtime_error);
}

}  // namespace
