#pragma once
#include "puzzle/model/NodeValue.h"
#include "puzzle/view/ViewTimers.h"
#include "puzzle/view/nodes/GamePuzzleNode.h"

namespace engine {
class Animator;
class CanvasGroup;
class ScrollingTexture;
class Sprite;
}  // namespace engine

/// The view of a ball that changes its colour after each turn. The piece checks for a match only after the new colour
/// was shown.
class GamePuzzleNodeDiscolorBall : public GamePuzzleNode {
 public:
  static inline const std::vector<std::string> EFFECT_NAMES = {
      "FX_DiscolorBall_Cyan", "FX_DiscolorBall_Yellow", "FX_DiscolorBall_Green",
      "FX_DiscolorBall_Blue", "FX_DiscolorBall_Red",    "FX_DiscolorBall_Purple"};  // indexed by colour

  void Reset() override;
  void OnDropOutStart(Callback<void()> callback) override;
  /// Only the star of the ball flies to the icon of the target.
  void PlayNodeDropOutAnimation(Vector3 target) override;
  /// Shows the change of colour. The piece already has `newColor`.
  void OnColorChange(NodeValue newColor, NodeValue oldColor);
  /// Fades to the colour that the piece already has. Afterwards the piece checks for a match.
  void ChangeColor();
  /// Shows the colour that the piece has now, without an animation.
  void ReSetColor();

  std::vector<Asset<Sprite>> ShowImages;  // indexed by colour
  float EffectTime = 1;
  float ChangeColorDelay = 0.3f;
  float ChangeColorDuration = 0.3f;
  Ref<Image> oldImage;
  Ref<Transform> Star;
  Ref<CanvasGroup> NodePart;
  Ref<Animator> NodeAnimator;
  std::vector<Colour> StarColor;
  float ChangeDuration = 0.4f;
  float StayDuration = 1.2f;
  Ref<Image> StarImage;

 private:
  Routine crUpdateStarColor();
  /// Returns a random other colour of the board, or the current one if there is no other. Doesn't use the random
  /// generator of the level, because the view must not change how a level plays.
  NodeValue PickOtherStarColor() const;
  void ShowStarFlight(Vector3 target, float delay);

  NodeValue _starColor = NodeValue::None;
  ViewTimers _timers;
};

/// Resets the scrolling texture of the colour-change effect, so that it always starts at the same place.
class DiscolorBallEfcUVOffsetReset : public Component {
 public:
  void DoReset();

  Ref<ScrollingTexture> UVAnimation;
};
