#pragma once
#include "engine/core/objects/Component.h"
#include "engine/motion/Curve.h"

namespace engine {

enum class TweenedProperty : uint8_t { Position, Scale, Angles, Alpha };  // the numbers are stored in prefabs

/// A tween that is set up in a prefab. It plays while it is enabled, and disables itself at its end.
class TweenPlayer : public Component {
 public:
  /// Goes back to the start and shows the start values. Neither enables nor disables the tween.
  void Rewind();
  /// Continues, or starts from the beginning if the tween has ended.
  void Play();
  bool Playing() const { return ActiveAndEnabled(); }

  TweenedProperty Property = TweenedProperty::Position;
  Vector3 From, To;  // local coordinates; for Alpha, x is the alpha of a CanvasGroup
  Curve Easing;
  float Length = 1;
  float Delay = 0;
  int Group = 0;
  Callback<void()> Finished;

 protected:
  void OnEnabled() override;
  void OnFrame() override;

 private:
  void ApplyProgress(float share);

  float _time = 0;
  bool _ended = false;
};

/// When it is enabled, plays all TweenPlayers with the same group number on its object and below.
class TweenGroup : public Component {
 public:
  /// Tweens that have not ended continue, and the others start from the beginning.
  void Play();

  int Group = 0;

 protected:
  void OnEnabled() override { Play(); }
};

}  // namespace engine
