#pragma once
#include "engine/draw/particles/Boxed.h"
#include "engine/motion/Curve.h"

namespace engine {

enum class NumberMode : uint8_t { Constant, Curve, TwoCurves, TwoConstants };  // stored in templates

/// A number that may change with time, and may lie anywhere between two ends. A single one is "low".
struct NumberRange {
  NumberMode mode = NumberMode::Constant;
  float low = 0;
  float high = 0;
  float multiplier = 1;  // of the curves alone
  Boxed<Curve> lowCurve;
  Boxed<Curve> highCurve;

  NumberRange() = default;
  NumberRange(float constant) : low(constant), high(constant) {}
  NumberRange(float low, float high) : mode(NumberMode::TwoConstants), low(low), high(high) {}
  NumberRange(Curve curve, float multiplier = 1)
      : mode(NumberMode::Curve), multiplier(multiplier), lowCurve(std::move(curve)) {}

  /// The share lies between the two ends; both go from 0 to 1.
  float At(float time, float share) const;
  /// No value is larger.
  float Greatest() const;
  bool operator==(const NumberRange&) const = default;
};

}  // namespace engine
