#pragma once
#include "puzzle/model/layers/IPoppable.h"
#include "puzzle/model/pops/EliminateType.h"

/// Decides which layers of a cell a hit can reach. This depends on what the hit did to the layers above them.
class PopingHelper {
 public:
  static bool CanPopWithPopMethod(const PuzzlePoppingMethod& poppingMethod, PopableElementType type);
  /// True if no other layer has protected layers of this type from the hit.
  static bool PopRuleOne(const PuzzlePoppingMethod& poppingMethod, PopableElementType type);
  /// True if layers of this type are the piece itself, and not something on it.
  static bool IsNode(PopableElementType type);
  static int GetTypePriorityListIndex(PopableElementType type);
  /// True if a hit of this type on the cell would have any effect now.
  static bool HitsAnything(const PuzzleBlockInstance& block, EliminateType type);
};
