#pragma once
#include "puzzle/model/board/PuzzleDir.h"

class PuzzleBlockInstance;
namespace engine {
class Animator;
class Image;
}  // namespace engine

/// The view of a gun. As it is drawn it shoots to the left.
class GameSuperGun : public Component {
 public:
  static constexpr const char* SUPER_GUN_NAME = "SuperGun";

  static Ref<GameSuperGun> CreateSuperGun(Vector3 startPosition);
  void Show();
  void Hide();
  /// At once.
  void MoveTo(const PuzzleBlockInstance& target, PuzzleDir dir, Callback<void()> onComplete);
  void Shoot();
  /// For the clip of a shot.
  void PlayWaterShotEffect();

  Ref<Image> gunImage;
  Ref<Animator> shootAnimator;
  PuzzleDir direction = PuzzleDir::Left;
};
