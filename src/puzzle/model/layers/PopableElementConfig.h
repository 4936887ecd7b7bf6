#pragma once
#include "puzzle/model/layers/PopableElementType.h"

/// A layer that a cell or a new piece is to get.
struct PopableElementConfig {
  bool operator==(const PopableElementConfig& other) const = default;
  bool Equals(const PopableElementConfig& other) const { return *this == other; }
  PopableElementConfig Clone() const { return *this; }
  std::string ToString() const;

  PopableElementType Type = PopableElementType::None;
  int Param = 1;  // mostly its hit points
};

class PopableElementHelper {
 public:
  /// Whether a destroyed layer of this kind leaves its stack.
  static bool CanInvolveInPop(PopableElementType type);
};
