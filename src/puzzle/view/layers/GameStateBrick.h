#pragma once
#include "puzzle/view/layers/GamePuzzleState.h"

/// The view of a cell's walls. In place of a life it is told which of them stand: 1 the lower one, 2 the left one.
class GameStateBrick : public GamePuzzleState {
 public:
  void Reset(int walls) override;
  void Pop(int walls, Callback<void()> popFinish) override;
  void OnDead() override;
  void PlayCannotSwitchBounceAnimation(PuzzleDir dir) override;
  /// Those that stand no longer are seen to break.
  void ResetWithAnimation(int walls);

  std::vector<Ref<SkeletonImage>> ShowImages;  // the lower wall, the left wall

 private:
  Ref<SkeletonImage> Wall(int index) const;

  int _visibleBricks = 0;
};
