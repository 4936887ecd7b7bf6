#pragma once
#include "puzzle/view/layers/GamePuzzleState.h"

/// The view of the walls of a cell. `walls` is a bit mask of the walls that exist: 1 is the lower wall, 2 is the left
/// wall.
class GameStateBrick : public GamePuzzleState {
 public:
  void Reset(int walls) override;
  void Pop(int walls, Callback<void()> popFinish) override;
  void OnDead() override;
  void PlayCannotSwitchBounceAnimation(PuzzleDir dir) override;
  /// Updates the walls. A wall that no longer exists plays its breaking animation.
  void ResetWithAnimation(int walls);

  std::vector<Ref<SkeletonImage>> ShowImages;  // first the lower wall, then the left wall

 private:
  Ref<SkeletonImage> Wall(int index) const;

  int _visibleBricks = 0;
};
