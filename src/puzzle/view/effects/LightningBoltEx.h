#pragma once

namespace engine {
class CanvasGroup;
}

/// A ray from a rainbow ball to one of its targets. The ray grows until it reaches the target, then flickers until its
/// owner despawns it.
class LightningBoltEx : public Component {
 public:
  static constexpr float Length = 448;  // height of the picture, in which the ray points up

  void SetTarget(Ref<Transform> target, Ref<Transform> start);
  /// Returns 1 when the ray hits the target, and 2 when it has finished dimming.
  float GetProgress() const;

 protected:
  void OnFrame() override;

 private:
  void Show();

  AUTHORED Ref<CanvasGroup> _beam;
  float _currentTime = 0;
  float _totalTime = 0;
};
