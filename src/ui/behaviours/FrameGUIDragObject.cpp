#include "ui/behaviours/FrameGUIDragObject.h"

#include "engine/draw/Camera.h"
#include "engine/ui/Control.h"
#include "framework/timers/TimerUtility.h"

PointerKinds FrameGUIDragObject::HandledKinds() const {
  return Kinds(PointerKind::Down, PointerKind::Drag, PointerKind::Up);
}

void FrameGUIDragObject::OnPointer(PointerKind kind, PointerEvent& event) {
  if (kind == PointerKind::Down) OnPointerDown(event);
  if (kind == PointerKind::Drag) OnDrag(event);
  if (kind == PointerKind::Up) OnPointerUp(event);
}

void FrameGUIDragObject::OnPointerDown(const PointerEvent& event) {
  if (_isDraging) return;
  _dragCamera = event.pressCamera;
  if (Vector2 local; !Rectangle::GetOrAddOn(*this)->ScreenToLocal(event.position, _dragCamera, local)) return;
  _dragOffset = DragTarget->GetTransform()->Position() - Under(event);
  _isDraging = true;
}

void FrameGUIDragObject::OnDrag(const PointerEvent& event) {
  if (!_isDraging) return;
  DragTarget->GetTransform()->SetPosition(Under(event) + _dragOffset);
  EnableButton(false);
}

void FrameGUIDragObject::OnPointerUp(PointerEvent& event) {
  if (std::exchange(_isDraging, false)) event.used = true;
  TimerUtility::Instance()->AddDelay(
      "DelayEnableButton" + std::to_string(Id()), 0.1f, [this] { EnableButton(true); }, this);
}

/// Ends the drag, because a disabled component doesn't receive the release of the press.
void FrameGUIDragObject::OnDisabled() {
  if (std::exchange(_isDraging, false) && Object()) EnableButton(true);
}

Vector3 FrameGUIDragObject::Under(const PointerEvent& event) const {
  const Vector3 world = _dragCamera->ScreenToWorld({event.position.x, event.position.y, 0});
  return {world.x, world.y, DragTarget->GetTransform()->Position().z};
}

void FrameGUIDragObject::EnableButton(bool enabled) {
  if (Ref<Button> button = Object()->Get<Button>()) button->SetEnabled(enabled);
}
