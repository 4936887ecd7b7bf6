#pragma once
#include "puzzle/view/nodes/GamePuzzleNode.h"

/// The view of a coloured piece.
class GamePuzzleNodeNormal : public GamePuzzleNode {
 public:
  void DoPop(PuzzlePoppingMethod& popMethod, Callback<void()> finishCallback) override;
  /// After each pop, with -1; for scripts.
  void ResetIndicate(int) {}
};
