#pragma once
#include "engine/core/types/Call.h"
#include "engine/motion/tweens/Tween.h"
#include "engine/ui/Pointers.h"

namespace engine {

/// Base of what the player presses. One that is off or not interactable still covers what lies below it.
class Control : public Component, public TakesPointer {
 public:
  bool Interactable() const { return _interactable; }
  void SetInteractable(bool interactable);
  /// Its own flag and those of the groups above.
  bool Usable() const;
  PointerKinds TakenKinds() const override { return Kinds(PointerKind::Down, PointerKind::Up, PointerKind::Click); }
  void OnPointer(PointerKind kind, PointerEvent& event) override;

 protected:
  virtual void OnPress(bool) {}
  virtual void OnClick() {}

 private:
  AUTHORED bool _interactable = true;
};

/// Sinks a little under the finger.
class Button : public Control {
 public:
  /// 1 for a button that something else moves.
  void SetPressedScale(float share) { _pressedScale = share; }

  CallList<> Clicked;

 protected:
  void OnPress(bool pressed) override;
  void OnClick() override { Clicked.Raise(); }
  void OnDisabled() override;

 private:
  float Sunk() const { return _sunk; }
  void Sink(float share);
  AUTHORED float _pressedScale = 0.92f;
  Vector3 _scale, _shown;  // its own while it is pressed or springs back, and what became of it
  float _sunk = 1;
  bool _moved = false;
  Tween _sinking;
};

}  // namespace engine
