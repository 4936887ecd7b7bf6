#include "ui/widgets/MemoryBookScrollGesture.h"

#include "engine/core/time/Clock.h"
#include "engine/motion/Animator.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Toggle.h"
#include "services/audio/WwiseAudioManager.h"

void MemoryBookScrollGesture::OnFirstFrame() {
  _rect = Object()->Get<ScrollView>();
  _animator = _rect->Content()->Object()->Get<Animator>();
  SetToggles(_targetIndex);
}

void MemoryBookScrollGesture::SetTargetIndex(int index) {
  WwiseAudioManager::Instance()->PostEvent(WwiseAudioManager::EventType::PhotoSlide);
  _targetIndex = index;
  _targethorizontal = PositionOf(index);
  SetToggles(index);
}

void MemoryBookScrollGesture::SetToggles(int index) {
  for (int page = 0; page < PageCount(); ++page) Toggles[page]->SetOn(page == index);
}

PointerKinds MemoryBookScrollGesture::TakenKinds() const {
  return Kinds(PointerKind::DragBegin, PointerKind::Drag, PointerKind::DragEnd);
}

void MemoryBookScrollGesture::OnPointer(PointerKind kind, PointerEvent& event) {
  if (!_rect) return;
  if (kind == PointerKind::DragBegin) BeginDrag();
  if (kind == PointerKind::Drag) _lastMove = event.delta.x;  // the end itself brings no movement
  if (kind == PointerKind::DragEnd) EndDrag();
}

void MemoryBookScrollGesture::BeginDrag() {
  _isDrag = true;
  _isPlayAnimIn = false;
  _lastMove = 0;
  if (_animator) _animator->PlayState("FX_PanelMBook_Name_Out");
}

int MemoryBookScrollGesture::NearestPage() const {
  const float at = _rect->Position().x;
  int nearest = 0;
  for (int page = 1; page < PageCount(); ++page)
    if (std::abs(PositionOf(page) - at) < std::abs(PositionOf(nearest) - at)) nearest = page;
  return nearest;
}

void MemoryBookScrollGesture::EndDrag() {
  _isDrag = false;
  const int nearest = NearestPage();
  if (nearest != _targetIndex) return SetTargetIndex(nearest);
  if (std::abs(_lastMove) <= SpeedLimit) return;
  const int next = _lastMove > 0 ? nearest - 1 : nearest + 1;
  if (next >= 0 && next < PageCount()) SetTargetIndex(next);
}

void MemoryBookScrollGesture::OnFrame() {
  if (_isDrag || !CanUpdate || !_rect) return;
  const float way = _targethorizontal - _rect->Position().x;
  if (std::abs(way) > 0.0001f)
    _rect->SetPosition({_rect->Position().x + way * std::min(1.f, Clock::Delta() * Smooting), _rect->Position().y});
  if (_isPlayAnimIn || std::abs(way) >= onShowStart) return;
  _isPlayAnimIn = true;
  if (_animator) _animator->PlayState("FX_PanelMBook_Name_In");
}
