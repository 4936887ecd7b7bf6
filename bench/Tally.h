#pragma once
#include "engine/core/Maths.h"
#include "engine/core/Tracked.h"

/// A C++ class that scripts call in benchmarks.
class Tally : public Tracked {
 public:
  int Add(int number);
  static int Same(int number);
  void MoveTo(Vector3 place);
  int Sum = 0;
  Vector3 Place;
};
