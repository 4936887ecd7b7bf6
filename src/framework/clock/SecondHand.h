#pragma once
#include "framework/clock/TimeUtility.h"

/// Tells when a countdown must be shown anew. Game time is no measure for that: it falls behind on a slow phone.
class SecondHand {
 public:
  /// Whether it has moved since the last question. The first answer is yes.
  bool HasMoved() {
    const int last = std::exchange(_second, TimeUtility::GetTimeStamp());
    return last != _second;
  }

 private:
  int _second = 0;
};
