#pragma once
#include "puzzle/view/ViewTimers.h"
#include "puzzle/view/layers/GamePuzzleState.h"

namespace engine {
class Animator;
}

/// What spreading ice has beside its tiles: its flow into a cell, and a bubble that drifts about there.
class GameStateSpreadingIce : public GamePuzzleState {
 public:
  void Reset(int life) override;
  void Pop(int life, Callback<void()> popFinish) override;
  /// It comes from the ice next door.
  void ShowSpreadingEffect(const PuzzleBlockInstance& block, Callback<void()> callback);
  static bool CheckIceOnDir(const PuzzleBlockInstance& block, PuzzleDir dir);
  void SetShowImage();
  /// Near the edge of the cell, where the piece does not hide it.
  static Vector3 GetNewPosition();

  std::vector<Asset<Sprite>> ShowImage;  // the last one is never shown
  Ref<SceneObject> SpreadingEffect;
  Ref<Animator> SpreadingAnim;

 private:
  void FlowFromNeighbours(const PuzzleBlockInstance& block);
  Routine crResetPosition();

  ViewTimers _timers;
};
