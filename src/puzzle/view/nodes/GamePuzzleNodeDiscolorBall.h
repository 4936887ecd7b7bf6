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

/// The view of the ball that changes its colour. Its piece looks for a match only when the new colour has been seen.
class GamePuzzleNodeDiscolorBall : public GamePuzzleNode {
 public:
  static inline const std::vector<std::string> EFFECT_NAMES = {
      "FX_DiscolorBall_Cyan", "FX_DiscolorBall_Yellow", "FX_DiscolorBall_Green",
      "FX_DiscolorBall_Blue", "FX_DiscolorBall_Red",    "FX_DiscolorBall_Purple"};  // by colour

  void Reset() override;
  void OnDropOutStart(Callback<void()> callback) override;
  /// Only its star flies.
  void PlayNodeDropOutAnimation(Vector3 target) override;
  /// The piece has the new one already.
  void OnColorChange(NodeValue newColor, NodeValue oldColor);
  void ChangeColor();
  void ReSetColor();

  std::vector<Asset<Sprite>> ShowImages;  // by colour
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
  /// Another of the board's colours, if there is one. The game's own generators are left alone.
  NodeValue NextStarColor() const;
  void ShowStarFlight(Vector3 target, float delay);

  NodeValue _starColor = NodeValue::None;
  ViewTimers _timers;
};

/// Lets the shimmer of a change of colour start from the same place each time.
class DiscolorBallEfcUVOffsetReset : public Component {
 public:
  void DoReset();

  Ref<ScrollingTexture> UVAnimation;
};
