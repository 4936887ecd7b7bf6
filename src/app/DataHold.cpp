#include "app/DataHold.h"

#include <fcntl.h>
#include <pthread.h>
#include <sys/file.h>
#include <unistd.h>

#include <filesystem>
#include <thread>

namespace {

/// The library's small windows are copies of this process that outlive a kill. The hold must not live on in them.
int hidden = -1;
void HideFromCopies(int folder) {
  static const int told = pthread_atfork(nullptr, nullptr, [] { close(hidden); });
  if (told == 0) hidden = folder;
}

}  // namespace

DataHold::DataHold(const std::string& folder, std::chrono::milliseconds patience) {
  constexpr auto Pause = std::chrono::milliseconds(50);
  std::error_code ignored;  // where nothing can be written, the game tells so itself
  std::filesystem::create_directories(folder, ignored);
  _folder = open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
  for (; flock(_folder, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK; patience -= Pause) {
    if (patience <= Pause.zero()) {
      close(_folder);
      throw AlreadyRunning("The game is running already, with the data in " + folder +
                           ".\nAnother one beside it needs its own: --data FOLDER");
    }
    std::this_thread::sleep_for(Pause);
  }
  HideFromCopies(_folder);
}

DataHold::~DataHold() {
  HideFromCopies(-1);
  close(_folder);
}
