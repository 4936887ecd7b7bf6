#pragma once
#include "engine/core/objects/Component.h"
#include "engine/motion/Curve.h"

namespace engine {

enum class TweenedProperty : uint8_t { Position, Scale, Angles, Alpha };  // stored in templates

/// A tween that is authored on an object. It plays while it is switched on, and switches itself off at its end.
class TweenPlayer : public Component {
 public:
  /// Shows the start, without playing.
  void Rewind();
  /// From the start when it has ended before.
  void Play();
  bool Playing() const { return ActiveAndEnabled(); }

  TweenedProperty Property = TweenedProperty::Position;
  Vector3 From, To;  // local; the alpha of a canvas group is x
  Curve Easing;
  float Length = 1;
  float Delay = 0;
  int Group = 0;
  Callback<void()> Finished;

 protected:
  void OnEnabled() override;
  void OnFrame() override;

 private:
  void Show(float share);

  float _time = 0;
  bool _ended = false;
};

/// Plays all tween players of one group on and below its object, whenever it is switched on.
class TweenGroup : public Component {
 public:
  void Play();

  int Group = 0;

 protected:
  void OnEnabled() override { Play(); }
};

}  // namespace engine
