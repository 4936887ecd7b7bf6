#pragma once
#include "engine/core/Tracked.h"

/// What scripts call in benchmarks.
class Tally : public Tracked {
 public:
  int Add(int number);
  static int Same(int number);
  int Sum = 0;
};
