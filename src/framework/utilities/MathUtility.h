#pragma once
#include "engine/motion/Curve.h"

class MathUtility {
 public:
  static constexpr float FLOAT_DEVIATION = 0.001f;

  static int Add(int t1, int t2) { return t1 + t2; }
  static float Add(float t1, float t2) { return t1 + t2; }
  static int Subtract(int t1, int t2) { return t1 - t2; }
  static float Subtract(float t1, float t2) { return t1 - t2; }
  static int Multiply(int t1, int t2) { return t1 * t2; }
  static float Multiply(float t1, float t2) { return t1 * t2; }

  /// Wraps the value into the range from `start` to start + length - 1. Exception: if the value is below `start`, the
  /// result is in the range from start - length + 1 to `start`.
  static int Repeat(int value, int start, int length);
  static int Sign(float value);
  /// Returns the area under the curve, from time 0 to the last key.
  static float GetArea(const Curve& curve);
  static float Integrate(const Curve& curve, float low, float high, int steps);
};
