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

  /// Wraps what lies above the range; what lies below start stays below it.
  static int Repeat(int value, int start, int length);
  static int Sign(float value);
  /// From time 0 to the last key.
  static float GetArea(const Curve& curve);
  static float Integrate(const Curve& curve, float low, float high, int steps);
};
