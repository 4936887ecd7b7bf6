#include "framework/timers/TimerIds.h"

namespace MarlowFramework {

int TimerIds::Next() {
  static int last = 0;
  constexpr int Highest = std::numeric_limits<int>::max() - 1;
  return last = last == Highest ? 1 : last + 1;
}

}  // namespace MarlowFramework
