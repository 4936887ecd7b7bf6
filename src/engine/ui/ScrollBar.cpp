#include "engine/ui/ScrollBar.h"

namespace engine {

void ScrollBar::Show(float value, float seen) {
  _value = std::clamp(value, 0.0f, 1.0f);
  _seen = std::clamp(seen, 0.0f, 1.0f);
  if (!_handle) return;
  _handle->SetAnchorMin({_handle->AnchorMin().x, 1 - Below() - _seen});
  _handle->SetAnchorMax({_handle->AnchorMax().x, 1 - Below()});
}

/// Drags the handle. A press outside the handle moves the handle's middle to the finger.
void ScrollBar::OnPointer(PointerKind kind, PointerEvent& event) {
  Ref<Rectangle> area = Rectangle::Of(*this);
  Vector2 local;
  if (!Usable() || !area->ScreenToLocal(event.position, event.pressCamera, local)) return;
  const Rect own = area->Local();
  if (own.height <= 0 || _seen >= 1) return;
  const float at = (own.Top() - local.y) / own.height;
  const bool isOnHandle = at >= Below() && at <= Below() + _seen;
  if (kind == PointerKind::Down) _grip = isOnHandle ? at - Below() : _seen / 2;
  const float before = _value;
  Show((at - _grip) / (1 - _seen), _seen);
  if (_value != before) Changed.Raise(_value);
}

}  // namespace engine
