#pragma once
#include "engine/draw/particles/Boxed.h"
#include "engine/draw/particles/Gradient.h"

namespace engine {

enum class ColourMode : uint8_t { Colour, Gradient, TwoColours, TwoGradients };  // stored in templates

/// A colour that may change with time, and may lie anywhere between two ends. A single one is "low".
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

  /// The share lies between the two ends; both go from 0 to 1.
  Colour At(float time, float share) const;
  bool operator==(const ColourRange&) const = default;
};

}  // namespace engine
