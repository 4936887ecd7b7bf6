#pragma once
#include "puzzle/model/board/PuzzleDir.h"

class PuzzleBlockInstance;
namespace engine {
class Animator;
class Image;
}  // namespace engine

/// The view of a super gun, which looks like a water gun. The picture of an unrotated gun shoots to the left.
class GameSuperGun : public Component {
 public:
  static constexpr const char* SUPER_GUN_NAME = "SuperGun";

  static Ref<GameSuperGun> CreateSuperGun(Vector3 startPosition);
  void Show();
  void Hide();
  /// Places the gun on a cell and turns it to `dir`. Calls back within this call.
  void MoveTo(const PuzzleBlockInstance& target, PuzzleDir dir, Callback<void()> onComplete);
  void Shoot();
  /// Called by the clip of the animation "Shoot".
  void PlayWaterShotEffect();

  Ref<Image> gunImage;
  Ref<Animator> shootAnimator;
  PuzzleDir direction = PuzzleDir::Left;
};
