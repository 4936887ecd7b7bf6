#pragma once
#include <chrono>
#include <stdexcept>
#include <string>

struct AlreadyRunning : std::runtime_error {
  using runtime_error::runtime_error;
};

/// Keeps a player's data for one running game: of two, each would lose what was won in the other. The system ends the
/// hold with the process, however that ends. Where it knows no holds, the game is played all the same.
class DataHold {
 public:
  /// Throws AlreadyRunning, but waits so long for a game that is just ending; and another error where nothing can be
  /// stored.
  explicit DataHold(const std::string& folder, std::chrono::milliseconds patience = std::chrono::seconds(2));
  ~DataHold();
  DataHold(const DataHold&) = delete;
  DataHold& operator=(const DataHold&) = delete;

 private:
  int _folder;
};
