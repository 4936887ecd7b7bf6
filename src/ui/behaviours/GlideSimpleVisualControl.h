#pragma once

/// Plays the tween players of its object: the first, their group, or one after another.
class GlideSimpleVisualControl : public Component {
 public:
  enum class ETweenMode { Single, Spawn, Sequence };

  void Play();

  ETweenMode tweenMode = ETweenMode::Single;

 private:
  void PlayInTurn();
};
