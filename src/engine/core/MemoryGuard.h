#pragma once
#include <limits>

namespace engine {

/// Warns the game before the system kills it for using too much memory. Each warning is raised once, and again only
/// after memory use has dropped. Also returns free heap memory to the system whenever the game's memory use has grown.
class MemoryGuard {
 public:
  void CheckUsage(int usedMb, int deviceMb);

 private:
  /// The lowest memory use since the heap was last trimmed, in MB. Until the first call of CheckUsage() it is the
  /// largest int, so that this call doesn't trim the heap.
  int _settledMb = std::numeric_limits<int>::max();
  bool _isMemoryLow = false;
  bool _overflow = false;
};

}  // namespace engine
