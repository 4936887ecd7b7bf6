#pragma once
#include "puzzle/view/nodes/GamePuzzleNode.h"

/// The view of a normal coloured piece.
class GamePuzzleNodeNormal : public GamePuzzleNode {
 public:
  void DoPop(PuzzlePoppingMethod& popMethod, Callback<void()> finishCallback) override;
  /// Called with -1 after each pop. Does nothing itself, but scripts can override it.
  void ResetIndicate(int) {}
};
