#pragma once

namespace MarlowFramework {

/// Creates the ids of timers. They count up, so that an old id never stops a newer timer.
class TimerIds {
 public:
  static int Next();
};

}  // namespace MarlowFramework
