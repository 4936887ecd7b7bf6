#pragma once

namespace engine {

/// Warns the game before the system ends it for taking too much memory. Each warning comes once, until there is room
/// again.
class MemoryGuard {
 public:
  void Look(int usedMb, int deviceMb);

 private:
  bool _low = false;
  bool _overflow = false;
};

}  // namespace engine
