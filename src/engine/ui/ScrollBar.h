#pragma once
#include "engine/ui/Control.h"

namespace engine {

/// A vertical scroll bar. The handle shows which part of the content is visible, and can be dragged.
class ScrollBar : public Control {
 public:
  /// 0 if the handle is at the top, 1 if it is at the bottom.
  float Value() const { return _value; }
  /// Returns the visible fraction of the content.
  float Seen() const { return _seen; }
  /// Sets value and visible fraction without raising Changed.
  void Show(float value, float seen);

  PointerKinds TakenKinds() const override {
    return Kinds(PointerKind::Down, PointerKind::DragBegin, PointerKind::Drag);
  }
  void OnPointer(PointerKind kind, PointerEvent& event) override;

  CallList<float> Changed;  // raised when the player moves the handle

 private:
  float Below() const { return _value * (1 - _seen); }

  AUTHORED Ref<Rectangle> _handle;  // its anchors span the visible part
  float _value = 0, _seen = 1;
  float _grip = 0;  // from the handle's upper edge to the finger, as a fraction of the bar
};

}  // namespace engine
