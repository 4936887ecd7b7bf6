#pragma once
#include "puzzle/view/layers/GameStatePan.h"

namespace engine {
class CanvasGroup;
class SpriteDrawing;
}  // namespace engine

// The tiles of each kind of cover. The classes differ in the board layer in which they place a tile.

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

/// A tile of a jigsaw's frame. It has its own sorting order, so that a finished jigsaw can be raised above the board.
class GamePuzzleJigsawPan : public GameStatePan {
 public:
  void ReSet(int index) override;
  void AddToTarget(PuzzleBlockInstance& block, int groupId) override;
  /// Raises the tile above the board until it is reused. From now on it fades together with `group`, not with the
  /// board.
  void HighlightSortingOrder(Ref<CanvasGroup> group);

  Ref<SpriteDrawing> Render;
  int BaseOrder = 0;
  bool NeedSetSortingOrder = false;  // if true, the id of the jigsaw is added to BaseOrder

 protected:
  void OnFrame() override;

 private:
  Ref<CanvasGroup> _cg;
};
