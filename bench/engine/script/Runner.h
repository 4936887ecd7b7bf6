#pragma once
#include "engine/core/Core.h"

namespace Bench {

/// Small operations, so that the way to them is what takes the time.
class Runner : public Tracked {
 public:
  int Add(int a, int b);
  PROPERTY int Speed() const;
  void SetSpeed(int speed);
  Vector3 Ahead(float distance);
  static int Twice(int n);

  int Steps = 0;
  Vector3 Place;
  std::vector<int> Laps{1, 2, 3};
  Callback<int(int)> OnLap;

 private:
  int _speed = 1;
};

}  // namespace Bench
