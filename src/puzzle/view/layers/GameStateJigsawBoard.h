#pragma once
#include "puzzle/model/board/BlockList.h"
#include "puzzle/view/layers/GamePuzzleState.h"

namespace engine {
class Animator;
class Canvas;
class CanvasGroup;
}  // namespace engine

/// A slot of a jigsaw, and the piece that fills it.
class GameStateJigsawBoard : public GamePuzzleState {
 public:
  /// None for a cell without a jigsaw, and until the board is complete.
  static Ref<GameStateJigsawBoard> Of(const PuzzleBlockInstance& block);
  /// The whole jigsaw with its frame rises above the board, grows and fades.
  static void ShowLiftOff(int id, const BlockList& blocks);

  /// It is cut to fit its neighbours.
  void Reset(int life) override;
  void Pop(int param, Callback<void()> popFinish) override;
  /// Its piece flies in from there.
  void UpdateImage(Vector3 position, Callback<void()> completion);
  /// Above the board, and fades with that group.
  void HighlightSortingOrder(Ref<CanvasGroup> group);

  Ref<Image> Render;   // the piece; the base's image is the empty slot
  Ref<Canvas> Sorter;  // of the piece
  /// By the neighbours of the same jigsaw, a bit each for left, above, right and below; 16 more on every other cell.
  std::vector<Asset<Sprite>> PieceSprites;
  Ref<Animator> Anim;
  Ref<SceneObject> ShadowGroup;  // in flight

 private:
  void OnPieceArrived();
};
