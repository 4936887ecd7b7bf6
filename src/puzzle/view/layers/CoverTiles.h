#pragma once
#include "puzzle/view/layers/GameStatePan.h"

namespace engine {
class CanvasGroup;
class SpriteDrawing;
}  // namespace engine

// The kinds of tiles differ in the layer of the board that they lie in.

class GamePuzzleIcePan : public GameStatePan {
 public:
  void AddToTarget(PuzzleBlockInstance& block, int groupId) override;
};

class GamePuzzleJellyPan : public GameStatePan {
 public:
  void AddToTarget(PuzzleBlockInstance& block, int groupId) override;
};

class GamePuzzleWallPaperPan : public GamePuzzleJellyPan {};

class GameStateWallPaper : public GameStatePan {
 public:
  void AddToTarget(PuzzleBlockInstance& block, int groupId) override;
};

class GameStateGrass : public GameStatePan {
 public:
  void AddToTarget(PuzzleBlockInstance& block, int groupId) override;
};

class GamePuzzleSpreadIcePan : public GameStateGrass {};

class GamePuzzleFoamPan : public GameStatePan {
 public:
  void AddToTarget(PuzzleBlockInstance& block, int groupId) override;
};

class GamePuzzleNoMaskPan : public GameStatePan {
 public:
  void AddToTarget(PuzzleBlockInstance& block, int groupId) override;
};

/// A sprite with an order of its own, so that a finished jigsaw can be raised above the board.
class GamePuzzleJigsawPan : public GameStatePan {
 public:
  void ReSet(int index) override;
  void AddToTarget(PuzzleBlockInstance& block, int groupId) override;
  /// For good; it fades with that group from now on.
  void HighlightSortingOrder(Ref<CanvasGroup> group);

  Ref<SpriteDrawing> Render;
  int BaseOrder = 0;
  bool NeedSetSortingOrder = false;  // its group's id is added

 protected:
  void OnFrame() override;

 private:
  Ref<CanvasGroup> _cg;
};
