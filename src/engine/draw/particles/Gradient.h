#pragma once
#include <vector>

#include "engine/core/Maths.h"

namespace engine {

struct ColourKey {
  float time = 0;
  Colour colour;  // its alpha is ignored, because AlphaKeys set the opacity
  bool operator==(const ColourKey&) const = default;
};
struct AlphaKey {
  float time = 0, alpha = 1;
  bool operator==(const AlphaKey&) const = default;
};

/// Colours over time, from 0 to 1. They are interpolated linearly between the keys; before the first and after the last
/// key they don't change. Without keys, the gradient is opaque white.
class Gradient {
 public:
  Gradient() = default;
  Gradient(std::vector<ColourKey> colours, std::vector<AlphaKey> alphas);
  Colour At(float time) const;
  const std::vector<ColourKey>& Colours() const { return _colours; }
  const std::vector<AlphaKey>& Alphas() const { return _alphas; }
  bool operator==(const Gradient&) const = default;

 private:
  AUTHORED std::vector<ColourKey> _colours;
  AUTHORED std::vector<AlphaKey> _alphas;
};

}  // namespace engine
