#include "ui/behaviours/SwipeGestureRect.h"

PointerKinds SwipeGestureRect::HandledKinds() const {
  return Kinds(PointerKind::DragBegin, PointerKind::Drag, PointerKind::DragEnd);
}

void SwipeGestureRect::OnPointer(PointerKind kind, PointerEvent& event) {
  if (kind == PointerKind::DragBegin) {
    OnScreenDragBegin.Raise();
    _dragStartPos = event.position;
    _startTime = Clock::Time();
  }
  if (kind == PointerKind::Drag) _isSwipe = SwipeValidator(event.position);
  if (kind == PointerKind::DragEnd) ScreenChangeValidate();
}

bool SwipeGestureRect::SwipeValidator(Vector2 currentPosition) {
  _velocity = currentPosition - _dragStartPos;
  float along = std::abs(_velocity.x), across = std::abs(_velocity.y);
  if (_swipeType == SwipeType::Vertical) std::swap(along, across);
  return along > across && along > static_cast<float>(_swipeVelocityThreshold) &&
         Clock::Time() - _startTime < _swipeTime;
}

void SwipeGestureRect::ScreenChangeValidate() {
  if (!_isSwipe) return;
  auto tell = [](const char* direction, CallList<>& calls) {
    Log::Info("swipe page:{0}", direction);
    calls.Raise();
  };
  if (_swipeType == SwipeType::Vertical) {
    if (_velocity.y < 0)
      tell("down", OnSwipeToDown);
    else
      tell("up", OnSwipeToUp);
  } else if (_velocity.x < 0) {
    tell("left", OnSwipeToLeft);
  } else {
    tell("right", OnSwipeToRight);
  }
}
