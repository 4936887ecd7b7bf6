#pragma once

namespace engine {
class TextGraphic;
}

/// Counts a score up within a given time.
class EffectText_NumberGrow : public Component {
 public:
  /// Does nothing if `toScore` isn't higher than `fromScore`, or if `duration` is 0.
  void PlayScoreGrowAnim(int fromScore, int toScore, float duration);

  Ref<TextGraphic> ScoreText;

 protected:
  void OnFrame() override;

 private:
  float _curScore = 0;
  int _toScore = 0;
  float _scorePerSec = 0;
};
