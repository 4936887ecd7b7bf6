#include "engine/ui/Control.h"

#include "engine/motion/Tweens.h"
#include "engine/ui/Canvas.h"

namespace engine {

void Control::SetInteractable(bool interactable) {
  if (std::exchange(_interactable, interactable) && !interactable) OnPress(false);
}
bool Control::Usable() const { return _interactable && ActiveAndEnabled() && CanvasGroup::AllInteractable(*Object()); }

void Control::OnPointer(PointerKind kind, PointerEvent& event) {
  if (event.button != 0) return;
  if (kind == PointerKind::Up) return OnPress(false);
  if (!Usable()) return;
  if (kind == PointerKind::Down) OnPress(true);
  if (kind == PointerKind::Click) OnClick();
}

void Button::OnPress(bool pressed) {
  if (!_moved && !pressed) return;
  if (!std::exchange(_moved, true)) _scale = Place()->LocalScale();
  ScaleTo(pressed ? _pressedScale : 1, pressed ? 0.07f : 0.14f);
}

void Button::ScaleTo(float scale, float seconds) {
  Tween tween = tweens::ScaleTo(Object(), _scale * scale, seconds);
  tween.Replacing();
  if (scale == 1) tween.WhenComplete([self = Ref<Button>(this)] { self->_moved = false; });
}

/// Tweens go on while an object is off, and all may be stopped: the next user of a pooled button finds it as authored.
void Button::OnDisabled() {
  Ref<Transform> place = Place();  // none when it is being destroyed
  if (!std::exchange(_moved, false) || !place) return;
  tweens::StopOf(Object());
  place->SetLocalScale(_scale);
}

}  // namespace engine
