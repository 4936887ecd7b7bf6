#include "engine/ui/Slider.h"

namespace engine {
namespace {

void SetHorizontalAnchors(Ref<Rectangle> part, float from, float to) {
  if (!part) return;
  part->SetAnchorMin({std::min(from, to), part->AnchorMin().y});
  part->SetAnchorMax({std::max(from, to), part->AnchorMax().y});
}

}  // namespace

void Slider::SetValue(float value) {
  value = std::clamp(_wholeNumbers ? std::nearbyint(value) : value, _least, std::max(_least, _greatest));
  if (std::exchange(_value, value) == value) return;
  UpdateAppearance();
  Changed.Raise(value);
}

void Slider::SetRange(float least, float greatest, bool wholeNumbers) {
  _least = least;
  _greatest = greatest;
  _wholeNumbers = wholeNumbers;
  SetValue(_value);
  UpdateAppearance();
}

void Slider::OnPointer(PointerKind, PointerEvent& event) {
  Ref<Rectangle> area = Rectangle::GetOrAddOn(*this);
  Vector2 local;
  if (!IsUsable() || !area->ScreenToLocal(event.position, event.pressCamera, local)) return;
  const Rect own = area->Local();
  if (own.width <= 0) return;
  const float across = (local.x - own.x) / own.width;
  SetShare(_leftwards ? 1 - across : across);
}

void Slider::UpdateAppearance() {
  const float end = _leftwards ? 1 - Share() : Share();
  SetHorizontalAnchors(_fill, _leftwards ? 1 : 0, end);
  if (_fill) _fill->Object()->SetActive(Share() > 0);  // hidden at 0, because its round ends would be visible
  SetHorizontalAnchors(_handle, end, end);
}

}  // namespace engine
