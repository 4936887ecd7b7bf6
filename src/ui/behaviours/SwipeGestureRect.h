#pragma once
#include "engine/ui/Pointers.h"

/// Detects swipes: quick drags along one axis. The events are raised when the drag ends.
class SwipeGestureRect : public Component, public PointerListener {
 public:
  enum class SwipeType { Horizonal, Vertical };

  PointerKinds HandledKinds() const override;
  void OnPointer(PointerKind kind, PointerEvent& event) override;
  bool SwipeValidator(Vector2 currentPosition);
  /// Raises the event for the direction of the swipe.
  void ScreenChangeValidate();

  CallList<> OnScreenDragBegin;
  CallList<> OnSwipeToLeft;
  CallList<> OnSwipeToRight;
  CallList<> OnSwipeToDown;
  CallList<> OnSwipeToUp;

 private:
  AUTHORED SwipeType _swipeType = SwipeType::Horizonal;
  AUTHORED int _swipeVelocityThreshold = 50;  // minimum length of a swipe, in pixels
  AUTHORED float _swipeTime = 0.5f;
  Vector2 _dragStartPos;
  Vector2 _velocity;  // despite the name, the distance from the start of the drag, in pixels
  float _startTime = 0;
  bool _isSwipe = false;
};
