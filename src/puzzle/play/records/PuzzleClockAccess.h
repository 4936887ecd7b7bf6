#pragma once

/// Lets other threads run code with the level's clock (PuzzleTimer), which can only be used on the main thread.
class PuzzleClockAccess {
 public:
  PuzzleClockAccess() = default;
  PuzzleClockAccess(const PuzzleClockAccess&) = delete;
  ~PuzzleClockAccess();

  /// Runs the step on the main thread, as a timer of the level. Can be called from any thread. The step is dropped if
  /// Close() is called or the level ends before that.
  void Post(std::function<void()> step) const;
  /// Drops all steps that have not run yet, and all later ones.
  void Close();

 private:
  const Shared<bool> _open = std::make_shared<bool>(true);  // false after Close(); only used on the main thread
};
