#pragma once
#include "puzzle/view/ViewTimers.h"
#include "puzzle/view/layers/GamePuzzleState.h"

class AddMask;
class RemoveMask;

/// A sheet of wallpaper. The first sheet of a run becomes the roll that travels along it; each sheet is rolled up as
/// the roll passes. As it is drawn it rolls upwards, and its pattern is the same after a quarter turn.
class GameStateWallPaperSpine : public GamePuzzleState {
 public:
  static constexpr int UnderTheRoll = -1;

  void Reset(int state) override;
  /// Before Pop: the way of the peel.
  void FaceTo(PuzzleDir dir);
  /// With the direction for the first sheet of a run, None for one that comes off alone, else UnderTheRoll.
  void Pop(int param, Callback<void()> popFinish) override;
  /// The run has ended: the roll stops and fades.
  void Dead();

  std::string AnimationName;
  Ref<SceneObject> imageToShowInMask;  // while a power dims the board

 protected:
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  void UsePower(const AddMask& e);
  void UsePowerDone(const RemoveMask& e);
  void RollUpSheet();
  void PlayAni();

  AUTHORED Ref<SkeletonImage> _skeletonAni;
  Vector3 _rollStart{0, -56, 0};
  ViewTimers _timers;
};
