#pragma once
#include "engine/core/Call.h"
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
  CallList<> Clicked;

 protected:
  void OnPress(bool pressed) override;
  void OnClick() override { Clicked.Raise(); }
  void OnDisabled() override;

 private:
  void ScaleTo(float scale, float seconds);
  AUTHORED float _pressedScale = 0.92f;
  Vector3 _scale;  // its own, while it is pressed or springs back
  bool _moved = false;
};

}  // namespace engine
