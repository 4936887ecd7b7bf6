#pragma once
#include "engine/draw/particles/Boxed.h"
#include "engine/motion/Curve.h"

namespace engine {

/// Prefabs contain these names or their numbers: don't rename or reorder them.
enum class NumberMode : uint8_t { Constant, Curve, TwoCurves, TwoConstants };

/// A number, or a curve over time. The modes TwoConstants and TwoCurves return a random value between the low and the
/// high one. The other modes only use the low one.
struct NumberRange {
  NumberMode mode = NumberMode::Constant;
  float low = 0;
  float high = 0;
  float multiplier = 1;  // applies only to the curves
  Boxed<Curve> lowCurve;
  Boxed<Curve> highCurve;

  NumberRange() = default;
  NumberRange(float constant) : low(constant), high(constant) {}
  NumberRange(float low, float high) : mode(NumberMode::TwoConstants), low(low), high(high) {}
  NumberRange(Curve curve, float multiplier = 1)
      : mode(NumberMode::Curve), multiplier(multiplier), lowCurve(std::move(curve)) {}

  /// `time` goes from 0 to 1. `share` selects a value between `low` (0) and `high` (1).
  float At(float time, float share) const;
  /// Returns the greatest value that At() can return. For curves, this only looks at the keys, not between them.
  float Greatest() const;
  bool operator==(const NumberRange&) const = default;
};

}  // namespace engine
