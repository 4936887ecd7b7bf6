#pragma once
#include "puzzle/model/layers/PopableElementType.h"

/// Describes a layer that is to be added to a cell or to a new piece.
struct PopableElementConfig {
  bool operator==(const PopableElementConfig& other) const = default;
  bool Equals(const PopableElementConfig& other) const { return *this == other; }
  PopableElementConfig Clone() const { return *this; }
  std::string ToString() const;

  PopableElementType Type = PopableElementType::None;
  int Param = 1;  // usually the hit points of the layer
};

class PopableElementHelper {
 public:
  /// True if a layer of this type is removed when its last hit point is gone. Layers of other types stay in their cell
  /// or piece.
  static bool CanInvolveInPop(PopableElementType type);
};
