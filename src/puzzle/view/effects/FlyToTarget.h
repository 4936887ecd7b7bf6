#pragma once

namespace engine {
class ClipPlayer;
class Image;
}  // namespace engine

/// A slice that a snowman loses when it is hit. Flies to the snowman's icon in the list of targets.
class FlyToTarget : public Component {
 public:
  /// Before the slice flies away, it grows to `collectFinalScale` within `scaleTime` seconds.
  void SetConfig(Vector3 collectFinalScale, float scaleTime);
  void PlayPizzaFlyAnimation();
  /// Returns the index of the snowman in the list of targets, or 0 if it isn't a target.
  static int GetSelfIndex();
  /// Enlarges `host`, then lets it fly to `target`. Starts at once: `delay` has no effect.
  void PlayNodeDropOutAnimation(Vector3 target, Ref<Transform> host, Callback<void()> onComplete, float delay = 0);

  Ref<ClipPlayer> PizzaAni;
  Ref<Image> Pizza;
  Callback<void()> FlyToTargetCallback;

 private:
  void Arrive();

  Vector3 _collectFinalScale{1, 1, 1};
  float _scaleTime = 0;
};
