#include "events/tower/scroll/PocketCustomVerticalScrollRect.h"
#include "engine/core/time/Clock.h"
#include "engine/motion/tweens/Easing.h"
#include "engine/ui/ScrollBar.h"

namespace PocketBuilding {
namespace {

constexpr float Slowest = 1;       // units per second; the content stops if it is slower
constexpr float Rounding = 0.01f;  // units; smaller distances count as 0

/// Rubber band effect: the further the content is dragged out of its range, the less it follows the finger.
float RubberDelta(float overStretching, float viewSize) {
  return (1 - 1 / (std::abs(overStretching) * 0.55f / viewSize + 1)) * std::copysign(viewSize, overStretching);
}

}  // namespace

PointerKinds PocketCustomVerticalScrollRect::HandledKinds() const {
  return Kinds(PointerKind::DragReady, PointerKind::DragBegin, PointerKind::Drag, PointerKind::DragEnd,
               PointerKind::Wheel);
}

void PocketCustomVerticalScrollRect::OnPointer(PointerKind kind, PointerEvent& event) {
  if (kind == PointerKind::DragReady) return StopMovement();
  if (kind == PointerKind::DragEnd) m_Dragging = false;
  if (!content || !ActiveAndEnabled()) return;
  if (kind == PointerKind::DragBegin) BeginDrag(event);
  if (kind == PointerKind::Drag) Drag(event);
  if (kind == PointerKind::Wheel) Wheel(event);
}

void PocketCustomVerticalScrollRect::BeginDrag(const PointerEvent& event) {
  Vector2 local;
  viewRect()->ScreenToLocal(event.position, event.pressCamera, local);
  m_PointerStart = local.y;
  m_ContentStartPosition = m_PrevPosition = ContentY();
  m_Dragging = true;
}

void PocketCustomVerticalScrollRect::Drag(const PointerEvent& event) {
  Vector2 local;
  if (!viewRect()->ScreenToLocal(event.position, event.pressCamera, local)) return;
  UpdateBounds(false);
  float target = m_ContentStartPosition + local.y - m_PointerStart;
  const float back = CalculateOffset(target - ContentY());
  target += back;
  if (movementType == MovementType::Elastic && back != 0)
    target -= RubberDelta(back, m_ViewBounds.Height()) * rubberScale;
  SetContentAnchoredPosition({0, target});
}

void PocketCustomVerticalScrollRect::Wheel(const PointerEvent& event) {
  UpdateBounds(false);
  const float notches = std::abs(event.wheel.x) > std::abs(event.wheel.y) ? event.wheel.x : -event.wheel.y;
  SetContentAnchoredPosition({0, ContentY() + notches * scrollSensitivity});
}

float PocketCustomVerticalScrollRect::CalculateOffset(float up) const {
  if (movementType == MovementType::Unrestricted || !vertical) return 0;
  if (m_ViewBounds.top > m_ContentBounds.top + up) return m_ViewBounds.top - m_ContentBounds.top - up;
  return std::min(0.0f, m_ViewBounds.bottom - m_ContentBounds.bottom - up);
}

void PocketCustomVerticalScrollRect::StopMovement() { m_Velocity = 0; }

void PocketCustomVerticalScrollRect::OnLateFrame() {
  if (!content) return;
  UpdateBounds(false);
  UpdateScrollbarVisibility();
  const float step = Clock::Delta();
  if (step > 0 && !m_Dragging) Settle(step);
  if (step > 0 && m_Dragging && inertia)
    m_Velocity += ((ContentY() - m_PrevPosition) / step - m_Velocity) * std::min(1.0f, step * 10);
  ReportIfChanged();
}

/// Moves the content after a drag: springs back if it is out of range, otherwise slows down gradually.
void PocketCustomVerticalScrollRect::Settle(float step) {
  const float out = CalculateOffset(0);
  if (std::abs(out) > Rounding && movementType == MovementType::Elastic) {
    const float from = ContentY();
    return SetContentAnchoredPosition({0, SmoothDamp(from, from + out, m_Velocity, elasticity, step)});
  }
  m_Velocity *= inertia ? std::pow(decelerationRate, step) : 0;
  if (std::abs(m_Velocity) < Slowest) m_Velocity = 0;
  if (m_Velocity != 0) SetContentAnchoredPosition({0, ContentY() + m_Velocity * step});
}

void PocketCustomVerticalScrollRect::ReportIfChanged() {
  if (m_ViewBounds == m_PrevViewBounds && m_ContentBounds == m_PrevContentBounds && ContentY() == m_PrevPosition)
    return;
  if (_verticalScrollbar) {
    const float seen = m_ViewBounds.Height() - std::abs(CalculateOffset(0));
    _verticalScrollbar->SetWithoutEvent(verticalNormalizedPosition(), TotalCount > 0 ? seen / ListHeight() : 1);
  }
  if (!onValueChanged.Empty()) onValueChanged.Raise(normalizedPosition());
  UpdatePrevData();
}

void PocketCustomVerticalScrollRect::UpdatePrevData() {
  m_PrevPosition = content ? ContentY() : 0;
  m_PrevViewBounds = m_ViewBounds;
  m_PrevContentBounds = m_ContentBounds;
}

void PocketCustomVerticalScrollRect::OnDisabled() {
  m_Dragging = false;
  StopMovement();
}

// ---- Normalised positions (0 to 1)

float PocketCustomVerticalScrollRect::ListHeight() const { return CellHeight() * static_cast<float>(TotalCount); }

PocketCustomVerticalScrollRect::ScrollRange PocketCustomVerticalScrollRect::ScrollRangeOn(int axis) const {
  const auto start = static_cast<float>(StartLine());
  if (axis == 1)
    return {m_ContentBounds.top + CellHeight() * start - m_ViewBounds.top, ListHeight() - m_ViewBounds.Height()};
  const Rect own = GetBounds(), view = viewRect()->Local();
  const float entry = own.width / static_cast<float>(CurrentLines());
  return {view.x - own.x + entry * start, entry * static_cast<float>(TotalLines()) - view.width};
}

float PocketCustomVerticalScrollRect::NormalizedPosition(int axis) {
  UpdateBounds(false);
  if (TotalLines() < 1 || CurrentLines() < 1) return 0.5f;
  const ScrollRange way = ScrollRangeOn(axis);
  return way.most > 0 ? way.gone / way.most : static_cast<float>(way.gone > 0);
}

void PocketCustomVerticalScrollRect::SetNormalizedPosition(float value, int axis) {
  if (axis != 1 || TotalLines() < 1 || CurrentLines() < 1) return;
  const float by = (value - NormalizedPosition(axis)) * std::max(0.0f, ScrollRangeOn(axis).most);
  if (std::abs(by) <= Rounding) return;
  StopMovement();
  SetContentY(ContentY() + by);
  UpdateBounds(true);
}

// ---- Scrollbar

void PocketCustomVerticalScrollRect::OnWake() { SetVerticalScrollbar(_verticalScrollbar); }

void PocketCustomVerticalScrollRect::SetVerticalScrollbar(Ref<ScrollBar> bar) {
  const Callback<void(float)> onMoved(this, &PocketCustomVerticalScrollRect::OnScrollbar);
  if (_verticalScrollbar) _verticalScrollbar->Changed.Remove(onMoved);
  _verticalScrollbar = bar;
  if (bar) bar->Changed.Add(onMoved);
}

void PocketCustomVerticalScrollRect::OnScrollbar(float value) {
  if (!ActiveAndEnabled()) return;
  SetVerticalNormalizedPosition(value);
  NotifyMove();
}

void PocketCustomVerticalScrollRect::UpdateScrollbarVisibility() {
  if (!_verticalScrollbar || verticalScrollbarVisibility == ScrollbarVisibility::Permanent) return;
  const bool isNeeded = m_ContentBounds.Height() > m_ViewBounds.Height() + Rounding;
  const auto bar = _verticalScrollbar->Object();
  if (bar->Active() != isNeeded) bar->SetActive(isNeeded);
  const bool sharesRoom = verticalScrollbarVisibility == ScrollbarVisibility::AutoHideAndExpandViewport && viewport &&
                          viewport->Object()->Parent() == Object();
  if (!sharesRoom || _hasScrollbarMargin == isNeeded) return;
  _hasScrollbarMargin = isNeeded;
  viewport->SetAnchorMin({0, 0});
  viewport->SetAnchorMax({1, 1});
  viewport->SetAnchoredPosition({});
  viewport->SetSizeDelta(
      {isNeeded ? -Rectangle::GetOrAddOn(*_verticalScrollbar)->Size().x - verticalScrollbarSpacing : 0, 0});
}

}  // namespace PocketBuilding
