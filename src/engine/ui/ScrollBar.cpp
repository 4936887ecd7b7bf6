#include "engine/ui/ScrollBar.h"

namespace engine {

void ScrollBar::SetWithoutEvent(float value, float visibleFraction) {
  _value = std::clamp(value, 0.0f, 1.0f);
  _visibleFraction = std::clamp(visibleFraction, 0.0f, 1.0f);
  if (!_handle) return;
  _handle->SetAnchorMin({_handle->AnchorMin().x, 1 - HandleTop() - _visibleFraction});
  _handle->SetAnchorMax({_handle->AnchorMax().x, 1 - HandleTop()});
}

/// Drags the handle. A press outside the handle moves the handle's middle to the finger.
void ScrollBar::OnPointer(PointerKind kind, PointerEvent& event) {
  Ref<Rectangle> area = Rectangle::GetOrAddOn(*this);
  Vector2 local;
  if (!IsUsable() || !area->ScreenToLocal(event.position, event.pressCamera, local)) return;
  const Rect own = area->Local();
  if (own.height <= 0 || _visibleFraction >= 1) return;
  const float at = (own.Top() - local.y) / own.height;
  const bool isOnHandle = at >= HandleTop() && at <= HandleTop() + _visibleFraction;
  if (kind == PointerKind::Down) _grabOffset = isOnHandle ? at - HandleTop() : _visibleFraction / 2;
  const float before = _value;
  SetWithoutEvent((at - _grabOffset) / (1 - _visibleFraction), _visibleFraction);
  if (_value != before) Changed.Raise(_value);
}

}  // namespace engine
