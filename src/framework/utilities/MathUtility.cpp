#include "framework/utilities/MathUtility.h"

int MathUtility::Repeat(int value, int start, int length) {
  if (length == 0) return value;
  return length == -1 ? start : start + (value - start) % length;  // INT_MIN % -1 would crash
}

int MathUtility::Sign(float value) {
  constexpr float Smallest = std::numeric_limits<float>::denorm_min();
  return (value > Smallest) - (value < -Smallest);
}

float MathUtility::GetArea(const Curve& curve) {
  if (curve.Keys().empty()) return 0;
  return Integrate(curve, 0, curve.Length(), 60 * ToInt(std::ceil(curve.Length())));
}

float MathUtility::Integrate(const Curve& curve, float low, float high, int steps) {
  if (steps < 1) return 0;
  float width = (high - low) / static_cast<float>(steps);
  float sum = (curve.At(low) + curve.At(high)) * 0.5f;
  for (int step = 1; step < steps; ++step) sum += curve.At(low + width * static_cast<float>(step));
  return width * sum;
}
