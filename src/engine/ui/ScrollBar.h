#pragma once
#include "engine/ui/Control.h"

namespace engine {

/// A vertical scroll bar. The handle shows which part of the content is visible, and can be dragged.
class ScrollBar : public Control {
 public:
  /// 0 if the handle is at the top, 1 if it is at the bottom.
  float Value() const { return _value; }
  /// Returns the visible fraction of the content.
  float VisibleFraction() const { return _visibleFraction; }
  /// Sets value and visible fraction without raising Changed.
  void SetWithoutEvent(float value, float visibleFraction);

  PointerKinds HandledKinds() const override {
    return Kinds(PointerKind::Down, PointerKind::DragBegin, PointerKind::Drag);
  }
  void OnPointer(PointerKind kind, PointerEvent& event) override;

  CallList<float> Changed;  // raised when the player moves the handle

 private:
  float HandleTop() const { return _value * (1 - _visibleFraction); }

  AUTHORED Ref<Rectangle> _handle;  // its anchors span the visible part
  float _value = 0, _visibleFraction = 1;
  float _grabOffset = 0;  // from the handle's upper edge to the finger, as a fraction of the bar
};

}  // namespace engine
