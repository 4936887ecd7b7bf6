// Values of a particle system, in the form in which the records of an effect store them.
#pragma once
#include "engine/draw/particles/ParticleModules.h"

/// A constant, a curve, or a random value between two constants or two curves. Throws if the mode is unknown.
struct CompactMinMaxCurve {
  CompactMinMaxCurve() = default;
  explicit CompactMinMaxCurve(const NumberRange& value);
  NumberRange Parse() const;
  /// Doesn't compare the curves.
  bool operator==(const CompactMinMaxCurve& other) const;

  NumberMode mode = NumberMode::Constant;
  float min = 0;
  float max = 0;
  float curveMultiplier = 1;
  Boxed<Curve> curve;
  Boxed<Curve> curve2;
};

struct CompactMinMaxGradient {
  CompactMinMaxGradient() = default;
  explicit CompactMinMaxGradient(const ColourRange& value);
  ColourRange Parse() const;
  /// Compares only the mode and the colours. Two values with different gradients count as equal.
  bool operator==(const CompactMinMaxGradient& other) const;

  ColourMode mode = ColourMode::Colour;
  Colour min;
  Colour max;
  Boxed<Gradient> gradiant;
  Boxed<Gradient> gradiant2;
};

struct CompactBurst {
  CompactBurst() = default;
  explicit CompactBurst(const ParticleBurst& burst);
  ParticleBurst Parse() const;
  bool operator==(const CompactBurst& other) const = default;

  float time = -1;
  int count = 0;
  int cycleCount = 0;
  float repeatInterval = 0;
};
