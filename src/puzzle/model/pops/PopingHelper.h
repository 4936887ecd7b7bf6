#pragma once
#include "puzzle/model/layers/IPoppable.h"
#include "puzzle/model/pops/EliminateType.h"

/// Which layers are out of a hit's reach because of what it did to the layers above them.
class PopingHelper {
 public:
  static bool CanPopWithPopMethod(const PuzzlePoppingMethod& poppingMethod, PopableElementType type);
  static bool PopRuleOne(const PuzzlePoppingMethod& poppingMethod, PopableElementType type);
  /// Whether layers of this type stand for the piece itself.
  static bool IsNode(PopableElementType type);
  static int GetTypePriorityListIndex(PopableElementType type);
  /// Whether a blow of this type that strikes the cell now would do anything.
  static bool HitsAnything(const PuzzleBlockInstance& block, EliminateType type);
};
