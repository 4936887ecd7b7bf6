#pragma once

/// Plays tweens of its object: only the first TweenPlayer (Single), the TweenGroup (Spawn), or all TweenPlayers one
/// after another (Sequence).
class GlideSimpleVisualControl : public Component {
 public:
  enum class ETweenMode { Single, Spawn, Sequence };

  void Play();

  ETweenMode tweenMode = ETweenMode::Single;

 private:
  void PlayInTurn();
};
