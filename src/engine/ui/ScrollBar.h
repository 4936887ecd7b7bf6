#pragma once
#include "engine/ui/Control.h"

namespace engine {

/// Upright: its handle lies where the seen part lies in the whole, and moves it.
class ScrollBar : public Control {
 public:
  /// 0 with the handle at the top, 1 at the bottom.
  float Value() const { return _value; }
  /// The seen share of the whole.
  float Seen() const { return _seen; }
  /// Tells nobody.
  void Show(float value, float seen);

  PointerKinds TakenKinds() const override {
    return Kinds(PointerKind::Down, PointerKind::DragBegin, PointerKind::Drag);
  }
  void OnPointer(PointerKind kind, PointerEvent& event) override;

  CallList<float> Changed;  // by a finger

 private:
  float Below() const { return _value * (1 - _seen); }

  AUTHORED Ref<Rectangle> _handle;  // its anchors span the seen part
  float _value = 0, _seen = 1;
  float _grip = 0;  // below the handle's upper edge, as a share of the bar
};

}  // namespace engine
