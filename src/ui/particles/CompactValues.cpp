#include "ui/particles/CompactValues.h"

#include "engine/files/text/Text.h"

namespace {

void ThrowIfUnsupported(NumberMode mode) {
  if (mode > NumberMode::TwoConstants) throw std::invalid_argument(Format("Not Support {0}", static_cast<int>(mode)));
}

}  // namespace

CompactMinMaxCurve::CompactMinMaxCurve(const NumberRange& value) : mode(value.mode) {
  ThrowIfUnsupported(mode);
  if (mode == NumberMode::Constant || mode == NumberMode::TwoConstants) {
    min = value.low;
    max = mode == NumberMode::Constant ? value.low : value.high;
    return;
  }
  curve = value.lowCurve;
  if (mode == NumberMode::TwoCurves) curve2 = value.highCurve;
  curveMultiplier = value.multiplier;
}

NumberRange CompactMinMaxCurve::Parse() const {
  ThrowIfUnsupported(mode);
  if (mode == NumberMode::Constant) return min;
  if (mode == NumberMode::TwoConstants) return {min, max};
  NumberRange value(*curve, curveMultiplier);
  value.mode = mode;
  if (mode == NumberMode::TwoCurves) value.highCurve = curve2;
  return value;
}

bool CompactMinMaxCurve::operator==(const CompactMinMaxCurve& other) const {
  return mode == other.mode && min == other.min && max == other.max && curveMultiplier == other.curveMultiplier;
}

CompactMinMaxGradient::CompactMinMaxGradient(const ColourRange& value) : mode(value.mode) {
  if (mode > ColourMode::TwoGradients) throw std::invalid_argument(Format("unsupport {0}", static_cast<int>(mode)));
  if (mode == ColourMode::Colour || mode == ColourMode::TwoColours) {
    min = value.low;
    max = mode == ColourMode::Colour ? value.low : value.high;
    return;
  }
  gradiant = value.lowGradient;
  if (mode == ColourMode::TwoGradients) gradiant2 = value.highGradient;
}

ColourRange CompactMinMaxGradient::Parse() const {
  if (mode == ColourMode::TwoColours) return {min, max};
  if (mode != ColourMode::Gradient && mode != ColourMode::TwoGradients) return min;
  ColourRange value(*gradiant);
  value.mode = mode;
  if (mode == ColourMode::TwoGradients) value.highGradient = gradiant2;
  return value;
}

bool CompactMinMaxGradient::operator==(const CompactMinMaxGradient& other) const {
  return mode == other.mode && min == other.min && max == other.max;
}

CompactBurst::CompactBurst(const ParticleBurst& burst)
    : time(burst.time), count(ToInt(burst.count.low)), cycleCount(burst.cycles), repeatInterval(burst.interval) {}

ParticleBurst CompactBurst::Parse() const { return {time, static_cast<float>(count), cycleCount, repeatInterval}; }
