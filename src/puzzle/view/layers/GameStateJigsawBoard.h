#pragma once
#include "puzzle/model/board/BlockList.h"
#include "puzzle/view/layers/GamePuzzleState.h"

namespace engine {
class Animator;
class Canvas;
class CanvasGroup;
}  // namespace engine

/// The view of one slot of a jigsaw, and of the jigsaw piece that fills it.
class GameStateJigsawBoard : public GamePuzzleState {
 public:
  /// Returns the slot in this cell. Null if the cell has none, or if the board isn't completely created yet.
  static Ref<GameStateJigsawBoard> InCell(const PuzzleBlockInstance& block);
  /// Raises the finished jigsaw with its frame above the board, enlarges it and fades it out.
  static void ShowFinishedJigsaw(int id, const BlockList& blocks);

  /// Empties the slot, and chooses its shape so that it fits the neighbouring slots.
  void Reset(int life) override;
  /// Returns the view to its pool. Never calls `popFinish`.
  void Pop(int param, Callback<void()> popFinish) override;
  /// Lets the jigsaw piece fly into the slot, starting at `position` in world space. Calls back when it has arrived.
  void UpdateImage(Vector3 position, Callback<void()> completion);
  /// Raises the slot above the board. From then on it fades together with `group`.
  void HighlightSortingOrder(Ref<CanvasGroup> group);

  Ref<Image> Render;   // the jigsaw piece; `image` of the base class is the empty slot
  Ref<Canvas> Sorter;  // sets the sorting order of the jigsaw piece
  /// Indexed by a bit mask of the neighbouring slots of the same jigsaw: 1 left, 2 above, 4 right, 8 below. 16 is added
  /// on every second cell, like on a chessboard.
  std::vector<Asset<Sprite>> PieceSprites;
  Ref<Animator> Anim;
  Ref<SceneObject> ShadowGroup;  // the shadow of the flying jigsaw piece

 private:
  void OnPieceArrived();
};
