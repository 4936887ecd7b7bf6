#pragma once
#include <cmath>
#include <cstdint>
#include <limits>
#include <memory>
#include <vector>

#include "engine/core/Shared.h"

// Marks for the type scanner. Authored: a private field that content fills. Property: a getter that scripts read as a
// field.
#define AUTHORED
#define PROPERTY

namespace engine {

using Bytes = std::vector<uint8_t>;

/// Cuts toward zero; what no int can hold gives the smallest int, on every processor.
inline int ToInt(double value) {
  bool fits = value > -2147483649.0 && value < 2147483648.0;
  return fits ? static_cast<int>(value) : std::numeric_limits<int>::min();
}

/// The nearest int; halves go to the even one.
inline int Round(double value) { return ToInt(std::nearbyint(value)); }

}  // namespace engine
