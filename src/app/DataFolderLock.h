#pragma once
#include <chrono>
#include <stdexcept>
#include <string>

struct AlreadyRunning : std::runtime_error {
  using runtime_error::runtime_error;
};

/// Locks the folder with the player's data, so that only one game uses it. Two games would overwrite each other's
/// progress. The system releases the lock when the process ends, even after a crash. If the file system has no locks,
/// the game runs without one.
class DataFolderLock {
 public:
  /// Throws AlreadyRunning if another game has the lock. Waits for `patience` first, because the other game may be
  /// about to end. Throws another error if the folder can't be written to.
  explicit DataFolderLock(const std::string& folder, std::chrono::milliseconds patience = std::chrono::seconds(2));
  ~DataFolderLock();
  DataFolderLock(const DataFolderLock&) = delete;
  DataFolderLock& operator=(const DataFolderLock&) = delete;

 private:
  int _folderHandle;
};
