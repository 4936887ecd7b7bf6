#pragma once
#include <limits>

namespace engine {

/// Warns the game before the system ends it for taking too much memory. Each warning comes once, until there is room
/// again. Whenever the game has grown, it gives back what the loading has left free.
class MemoryGuard {
 public:
  void Look(int usedMb, int deviceMb);

 private:
  int _settledMb = std::numeric_limits<int>::max();  // the first look only notes it
  bool _low = false;
  bool _overflow = false;
};

}  // namespace engine
