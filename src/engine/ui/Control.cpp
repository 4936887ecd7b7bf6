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

/// Gives way to whoever else scales it, such as a panel that opens.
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

/// Tweens go on while an object is off, and all may be stopped: the next user of a pooled button finds it as authored.
void Button::OnDisabled() {
  _sinking.Stop();
  Ref<Transform> place = Place();  // none when it is being destroyed
  if (std::exchange(_moved, false) && place && place->LocalScale() == _shown) place->SetLocalScale(_scale);
}

}  // namespace engine
