#pragma once
#include "engine/ui/Pointers.h"

/// Tells of a quick drag along one axis, when it ends.
class SwipeGestureRect : public Component, public TakesPointer {
 public:
  enum class SwipeType { Horizonal, Vertical };

  PointerKinds TakenKinds() const override;
  void OnPointer(PointerKind kind, PointerEvent& event) override;
  bool SwipeValidator(Vector2 currentPosition);
  void ScreenChangeValidate();

  CallList<> OnScreenDragBegin;
  CallList<> OnSwipeToLeft;
  CallList<> OnSwipeToRight;
  CallList<> OnSwipeToDown;
  CallList<> OnSwipeToUp;

 private:
  AUTHORED SwipeType _swipeType = SwipeType::Horizonal;
  AUTHORED int _swipeVelocityThreshold = 50;  // pixels
  AUTHORED float _swipeTime = 0.5f;
  Vector2 _dragStartPos;
  Vector2 _velocity;  // the way since the drag began
  float _startTime = 0;
  bool _isSwipe = false;
};
