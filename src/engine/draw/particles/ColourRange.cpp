/*
 * Picks a colour by mode. `share` matters only in the modes with two colours or gradients, and a
 * number that names no mode gives `low`.
 */
#include "engine/draw/particles/ColourRange.h"

namespace engine {

Colour ColourRange::At(float time, float share) const {
  switch (mode) {
    case ColourMode::Colour:
      return low;
    case ColourMode::Gradient:
      return lowGradient->At(time);
    case ColourMode::TwoColours:
      return Colour::Lerp(low, high, share);
    case ColourMode::TwoGradients:
      return Colour::Lerp(lowGradient->At(time), highGradient->At(time), share);
  }
  return low;
}

}  // namespace engine
