#pragma once
#include "engine/draw/particles/Boxed.h"
#include "engine/draw/particles/Gradient.h"

namespace engine {

/// Prefabs contain these names or their numbers: don't rename or reorder them.
enum class ColourMode : uint8_t { Colour, Gradient, TwoColours, TwoGradients };

/// A colour, or a gradient over time. The modes TwoColours and TwoGradients return a random colour between the low and
/// the high one. The other modes only use the low one.
struct ColourRange {
  ColourMode mode = ColourMode::Colour;
  Colour low;
  Colour high;
  Boxed<Gradient> lowGradient;
  Boxed<Gradient> highGradient;

  ColourRange() = default;
  ColourRange(const Colour& colour) : low(colour), high(colour) {}
  ColourRange(const Colour& low, const Colour& high) : mode(ColourMode::TwoColours), low(low), high(high) {}
  ColourRange(Gradient gradient) : mode(ColourMode::Gradient), lowGradient(std::move(gradient)) {}

  /// `time` goes from 0 to 1. `share` selects a colour between `low` (0) and `high` (1).
  Colour At(float time, float share) const;
  bool operator==(const ColourRange&) const = default;
};

}  // namespace engine
