#pragma once
#include "puzzle/view/ViewTimers.h"
#include "puzzle/view/layers/GamePuzzleState.h"

namespace engine {
class Animator;
}

/// Effects of spreading ice in a cell: the ice that flows in, and a bubble that moves around. The ice itself is drawn
/// with tiles.
class GameStateSpreadingIce : public GamePuzzleState {
 public:
  /// Hides the bubble and the ice that flows in.
  void Reset(int life) override;
  void Pop(int life, Callback<void()> popFinish) override;
  /// Shows ice flowing in from the neighbouring cells that have ice. Calls back when the ice fills the cell.
  void ShowSpreadingEffect(const PuzzleBlockInstance& block, Callback<void()> callback);
  static bool CheckIceOnDir(const PuzzleBlockInstance& block, PuzzleDir dir);
  /// Shows the bubble with a random picture, and lets it move around.
  void SetShowImage();
  /// Returns a random position for the bubble, near the edge of the cell, where the piece doesn't hide it.
  static Vector3 GetNewPosition();

  std::vector<Asset<Sprite>> ShowImage;  // pictures of the bubble; the last one is never used
  Ref<SceneObject> SpreadingEffect;
  Ref<Animator> SpreadingAnim;

 private:
  void PlaySpreadingFromNeighbours(const PuzzleBlockInstance& block);
  Routine crResetPosition();

  ViewTimers _timers;
};
