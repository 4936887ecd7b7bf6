#pragma once

namespace engine {
class ClipPlayer;
class Image;
}  // namespace engine

/// A part of the snowman, which flies to the snowman's icon.
class FlyToTarget : public Component {
 public:
  /// It swells to that scale before it leaves.
  void SetConfig(Vector3 collectFinalScale, float scaleTime);
  void PlayPizzaFlyAnimation();
  /// The place of the snowman among the icons; 0 when it is no target.
  static int GetSelfIndex();
  void PlayNodeDropOutAnimation(Vector3 target, Ref<Transform> host, Callback<void()> onComplete, float delay = 0);

  Ref<ClipPlayer> PizzaAni;
  Ref<Image> Pizza;
  Callback<void()> FlyToTargetCallback;

 private:
  void Arrive();

  Vector3 _collectFinalScale{1, 1, 1};
  float _scaleTime = 0;
};
