#include "puzzle/play/drops/DroppingPriority.h"

int DroppingPriority::CompareTo(const DroppingPriority& other) const {
  if (_priority != other._priority) return _priority < other._priority ? -1 : 1;
  if (_dir != other._dir) return _dir > other._dir ? -1 : 1;
  return 0;
}
