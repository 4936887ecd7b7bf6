#pragma once

namespace MarlowFramework {

/// Hands out the ids of timers: running numbers, so that whoever still holds an old one stops no other timer.
class TimerIds {
 public:
  static int Next();
};

}  // namespace MarlowFramework
