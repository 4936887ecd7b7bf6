#pragma once
#include "puzzle/view/ViewTimers.h"
#include "puzzle/view/layers/GamePuzzleState.h"

class AddMask;
class RemoveMask;

/// The view of one sheet of wallpaper. Sheets that lie in a line are peeled off together: the first sheet shows the
/// roll, which moves along the line, and each sheet disappears when the roll passes it. The unrotated animation rolls
/// upwards. The pattern looks the same after a quarter turn, so sheets can be rotated.
class GameStateWallPaperSpine : public GamePuzzleState {
 public:
  static constexpr int UnderTheRoll = -1;

  void Reset(int state) override;
  /// Turns the wallpaper of this cell to the direction in which it is peeled off. Call this before Pop().
  void FaceTo(PuzzleDir dir);
  /// `param`: the direction for the first sheet of a line, PuzzleDir::None for a sheet that comes off alone, or
  /// UnderTheRoll for any other sheet.
  /// Never calls `popFinish`.
  void Pop(int param, Callback<void()> popFinish) override;
  /// Stops the roll at the end of the line, and fades it out.
  void Dead();

  std::string AnimationName;
  /// Shown while the board is dimmed, because the player is using a hammer or glove.
  Ref<SceneObject> imageToShowInMask;

 protected:
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  /// Shows imageToShowInMask.
  void UsePower(const AddMask& e);
  /// Hides imageToShowInMask.
  void UsePowerDone(const RemoveMask& e);
  void RollUpSheet();
  void PlayAni();

  AUTHORED Ref<SkeletonImage> _skeletonAni;
  Vector3 _rollStart{0, -56, 0};
  ViewTimers _timers;
};
