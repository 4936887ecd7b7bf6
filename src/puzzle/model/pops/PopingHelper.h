#pragma once
#include "puzzle/model/layers/IPoppable.h"

/// Which layers are out of a hit's reach because of what it did to the layers above them.
class PopingHelper {
 public:
  static bool CanPopWithPopMethod(const PuzzlePoppingMethod& poppingMethod, PopableElementType type);
  static bool PopRuleOne(const PuzzlePoppingMethod& poppingMethod, PopableElementType type);
  /// Whether layers of this type stand for the piece itself.
  static bool IsNode(PopableElementType type);
  static int GetTypePriorityListIndex(PopableElementType type);
};
