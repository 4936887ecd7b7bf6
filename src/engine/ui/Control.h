#pragma once
#include "engine/core/types/Call.h"
#include "engine/motion/tweens/Tween.h"
#include "engine/ui/Pointers.h"

namespace engine {

/// Base class of everything that the player can press. A control that is disabled or not interactable still blocks
/// presses from reaching what is behind it.
class Control : public Component, public PointerListener {
 public:
  bool Interactable() const { return _interactable; }
  void SetInteractable(bool interactable);
  /// True if the control is active, and the control and all groups above it are interactable.
  bool IsUsable() const;
  PointerKinds HandledKinds() const override { return Kinds(PointerKind::Down, PointerKind::Up, PointerKind::Click); }
  void OnPointer(PointerKind kind, PointerEvent& event) override;

 protected:
  virtual void OnPress(bool) {}
  virtual void OnClick() {}

 private:
  AUTHORED bool _interactable = true;
};

/// A button that shrinks a little while it is pressed.
class Button : public Control {
 public:
  /// Sets the scale while pressed. Use 1 if something else animates the button's scale.
  void SetPressedScale(float factor) { _pressedScale = factor; }

  CallList<> Clicked;

 protected:
  void OnPress(bool pressed) override;
  void OnClick() override { Clicked.Raise(); }
  void OnDisabled() override;

 private:
  float AnimatedScale() const { return _animatedScale; }
  void SetAnimatedScale(float factor);
  AUTHORED float _pressedScale = 0.92f;
  Vector3 _scale, _lastSetScale;  // the scale before the press, and the scale that the press animation has set last
  float _animatedScale = 1;
  bool _isScaled = false;
  Tween _pressTween;
};

}  // namespace engine
