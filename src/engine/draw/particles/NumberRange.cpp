/*
 * Evaluates a number or curve by mode, and compares constants or curve keys to find the greatest
 * value.
 */
#include "engine/draw/particles/NumberRange.h"

#include "engine/core/Maths.h"

namespace engine {
namespace {

float HighestKeyValue(const Curve& curve) {
  // std::ranges::max() must not get an empty list.
  if (curve.Keys().empty()) return 1;
  return std::ranges::max(curve.Keys(), {}, &CurveKey::value).value;
}

}  // namespace

float NumberRange::At(float time, float share) const {
  switch (mode) {
    case NumberMode::Constant:
      return low;
    case NumberMode::Curve:
      return lowCurve->At(time) * multiplier;
    case NumberMode::TwoCurves:
      // With curve values 2 and 4, a share of 0.25 and a multiplier of 10, this returns 2.5 * 10 =
      // 25.
      return Lerp(lowCurve->At(time), highCurve->At(time), share) * multiplier;
    case NumberMode::TwoConstants:
      return Lerp(low, high, share);
  }
  return low;
}

float NumberRange::Greatest() const {
  switch (mode) {
    case NumberMode::Constant:
      return low;
    case NumberMode::Curve:
      return HighestKeyValue(*lowCurve) * multiplier;
    case NumberMode::TwoCurves:
      return std::max(HighestKeyValue(*lowCurve), HighestKeyValue(*highCurve)) * multiplier;
    case NumberMode::TwoConstants:
      return std::max(low, high);
  }
  return low;
}

}  // namespace engine
