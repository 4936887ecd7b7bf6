#include "app/DataFolderLock.h"

#include <fcntl.h>
#include <pthread.h>
#include <sys/file.h>
#include <unistd.h>

#include <filesystem>
#include <thread>

namespace {

/// File descriptor of the locked folder, or -1. A message box runs in a forked copy of this process. The copy closes
/// the folder, because it may run longer than the game, and would keep the lock.
int hidden = -1;
void CloseInForks(int folderHandle) {
  static const int told = pthread_atfork(nullptr, nullptr, [] { close(hidden); });
  if (told == 0) hidden = folderHandle;
}

}  // namespace

DataFolderLock::DataFolderLock(const std::string& folder, std::chrono::milliseconds patience) {
  constexpr auto Pause = std::chrono::milliseconds(50);
  std::error_code fault;
  std::filesystem::create_directories(folder, fault);
  if (!fault && access(folder.c_str(), W_OK) != 0) fault = {errno, std::generic_category()};
  if (fault)
    throw std::runtime_error("cannot write to " + folder + ": " + fault.message() +
                             ".\nTo store the data elsewhere, use --data FOLDER");
  _folderHandle = open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
  for (; flock(_folderHandle, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK; patience -= Pause) {
    if (patience <= Pause.zero()) {
      close(_folderHandle);
      throw AlreadyRunning("The game is already running with the data in " + folder +
                           ".\nTo play a second game, use --data FOLDER");
    }
    std::this_thread::sleep_for(Pause);
  }
  CloseInForks(_folderHandle);
}

DataFolderLock::~DataFolderLock() {
  CloseInForks(-1);
  close(_folderHandle);
}
