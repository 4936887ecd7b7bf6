#include "engine/ui/Control.h"

#include "engine/motion/tweens/Tweens.h"
#include "engine/ui/Canvas.h"

namespace engine {

void Control::SetInteractable(bool interactable) {
  if (std::exchange(_interactable, interactable) && !interactable) OnPress(false);
}
bool Control::Usable() const { return _interactable && ActiveAndEnabled() && CanvasGroup::AllInteractable(*Object()); }

void Control::OnPointer(PointerKind kind, PointerEvent&) {
  if (kind == PointerKind::Up) return OnPress(false);
  if (!Usable()) return;
  if (kind == PointerKind::Down) OnPress(true);
  if (kind == PointerKind::Click) OnClick();
}

void Button::OnPress(bool pressed) {
  if (!_moved && (!pressed || _pressedScale == 1)) return;
  if (!std::exchange(_moved, true)) {
    _scale = _shown = Place()->LocalScale();
    _sunk = 1;
  }
  _sinking.Stop();
  _sinking = tweens::Change(Object(), {this, &Button::Sunk}, {this, &Button::Sink}, pressed ? _pressedScale : 1,
                            pressed ? 0.07f : 0.14f);
}

/// Applies a step of the press animation. Stops the animation if something else has changed the scale, such as a panel
/// that opens.
void Button::Sink(float share) {
  if (Place()->LocalScale() != _shown) {
    _moved = false;
    return _sinking.Stop();
  }
  _sunk = share;
  _shown = _scale * share;
  Place()->SetLocalScale(_shown);
  if (share == 1) _moved = false;
}

/// Restores the original scale immediately, so a pooled button is reused in its normal size. The tween can't do that:
/// it would continue while the object is inactive, and StopAll() may end it early.
void Button::OnDisabled() {
  _sinking.Stop();
  Ref<Transform> place = Place();  // null if the object is being destroyed
  if (std::exchange(_moved, false) && place && place->LocalScale() == _shown) place->SetLocalScale(_scale);
}

}  // namespace engine
