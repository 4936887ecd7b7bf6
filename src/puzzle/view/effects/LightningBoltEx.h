#pragma once

namespace engine {
class CanvasGroup;
}

/// A ray of the colour-all piece. It shoots out to its target, then flickers there until its owner gives it back.
class LightningBoltEx : public Component {
 public:
  static constexpr float Length = 448;  // of its picture, which points up

  void SetTarget(Ref<Transform> target, Ref<Transform> start);
  /// 1 when it strikes, 2 when it has dimmed.
  float GetProgress() const;

 protected:
  void OnFrame() override;

 private:
  void Show();

  AUTHORED Ref<CanvasGroup> _beam;
  float _currentTime = 0;
  float _totalTime = 0;
};
