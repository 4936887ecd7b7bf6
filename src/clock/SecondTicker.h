#pragma once
#include "clock/TimeUtility.h"

/// Tells when the text of a countdown must be refreshed: once per second of server time. Game time is unsuitable,
/// because it falls behind on slow phones.
class SecondTicker {
 public:
  /// Returns true if a new second has begun since the last call. The first call returns true.
  bool TickedSinceLastCall() {
    const int last = std::exchange(_second, TimeUtility::GetTimeStamp());
    return last != _second;
  }

 private:
  int _second = 0;
};
