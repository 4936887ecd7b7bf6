#pragma once

/// The way from other threads onto the puzzle clock, whose timers belong to the main thread.
class PuzzleClockDoor {
 public:
  PuzzleClockDoor() = default;
  PuzzleClockDoor(const PuzzleClockDoor&) = delete;
  ~PuzzleClockDoor();

  /// From any thread. The step is dropped when the door has closed or no level runs by then.
  void Post(std::function<void()> step) const;
  void Close();

 private:
  const Shared<bool> _open = std::make_shared<bool>(true);  // looked at on the main thread only
};
