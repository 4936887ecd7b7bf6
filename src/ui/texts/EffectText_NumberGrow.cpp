#include "ui/texts/EffectText_NumberGrow.h"

#include "engine/ui/TextGraphic.h"

void EffectText_NumberGrow::PlayScoreGrowAnim(int fromScore, int toScore, float duration) {
  _curScore = static_cast<float>(fromScore);
  _toScore = toScore;
  _scorePerSec = duration > 0 ? static_cast<float>(toScore - fromScore) / duration : 0;
}

void EffectText_NumberGrow::OnFrame() {
  if (_scorePerSec <= 0 || _curScore >= static_cast<float>(_toScore)) return;
  _curScore += _scorePerSec * Clock::Delta();
  ScoreText->SetText(std::to_string(ToInt(std::min(static_cast<float>(_toScore), std::ceil(_curScore)))));
}
