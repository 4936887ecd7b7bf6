#include "engine/ui/Control.h"

#include "engine/motion/tweens/Tweens.h"
#include "engine/ui/Canvas.h"

namespace engine {

void Control::SetInteractable(bool interactable) {
  if (std::exchange(_interactable, interactable) && !interactable) OnPress(false);
}
bool Control::IsUsable() const {
  return _interactable && ActiveAndEnabled() && CanvasGroup::AreGroupsAboveInteractable(*Object());
}

void Control::OnPointer(PointerKind kind, PointerEvent&) {
  if (kind == PointerKind::Up) return OnPress(false);
  if (!IsUsable()) return;
  if (kind == PointerKind::Down) OnPress(true);
  if (kind == PointerKind::Click) OnClick();
}

void Button::OnPress(bool pressed) {
  if (!_isScaled && (!pressed || _pressedScale == 1)) return;
  if (!std::exchange(_isScaled, true)) {
    _scale = _lastSetScale = GetTransform()->LocalScale();
    _animatedScale = 1;
  }
  _pressTween.Stop();
  _pressTween = tweens::Change(Object(), {this, &Button::AnimatedScale}, {this, &Button::SetAnimatedScale},
                               pressed ? _pressedScale : 1, pressed ? 0.07f : 0.14f);
}

/// Applies a step of the press animation. Stops the animation if something else has changed the scale, such as a panel
/// that opens.
void Button::SetAnimatedScale(float factor) {
  if (GetTransform()->LocalScale() != _lastSetScale) {
    _isScaled = false;
    return _pressTween.Stop();
  }
  _animatedScale = factor;
  _lastSetScale = _scale * factor;
  GetTransform()->SetLocalScale(_lastSetScale);
  if (factor == 1) _isScaled = false;
}

/// Restores the original scale immediately, so a pooled button is reused in its normal size. The tween can't do that:
/// it would continue while the object is inactive, and EndAllSilently() may end it early.
void Button::OnDisabled() {
  _pressTween.Stop();
  Ref<Transform> place = GetTransform();  // null if the object is being destroyed
  if (std::exchange(_isScaled, false) && place && place->LocalScale() == _lastSetScale) place->SetLocalScale(_scale);
}

}  // namespace engine
