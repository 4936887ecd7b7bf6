#pragma once
#include <cmath>
#include <cstdint>
#include <limits>
#include <memory>
#include <vector>

#include "engine/core/Shared.h"

// Markers for the type scanner, which generates the type descriptions during the build. AUTHORED: a private field that
// content files can set. PROPERTY: a getter that scripts read like a field.
#define AUTHORED
#define PROPERTY

namespace engine {

using Bytes = std::vector<uint8_t>;

/// Rounds towards zero. Returns the smallest int if the value doesn't fit into an int, on every processor.
inline int ToInt(double value) {
  bool fits = value > -2147483649.0 && value < 2147483648.0;
  return fits ? static_cast<int>(value) : std::numeric_limits<int>::min();
}

/// Returns the nearest int. Halves are rounded to the even number.
inline int Round(double value) { return ToInt(std::nearbyint(value)); }

}  // namespace engine
