#pragma once
#include "engine/ui/Control.h"

namespace engine {

/// A value between two ends, set by pressing or dragging along its rectangle.
class Slider : public Control {
 public:
  float Value() const { return _value; }
  float Least() const { return _least; }
  float Greatest() const { return _greatest; }
  /// Held between the ends. One that differs is told at once.
  void SetValue(float value);
  /// 0 to 1.
  float Share() const { return _greatest == _least ? 0 : (_value - _least) / (_greatest - _least); }
  void SetShare(float share) { SetValue(_least + share * (_greatest - _least)); }
  void SetRange(float least, float greatest, bool wholeNumbers);
  /// Its ends change places.
  void Mirror() {
    _leftwards = !_leftwards;
    Show();
  }

  PointerKinds TakenKinds() const override {
    return Kinds(PointerKind::Down, PointerKind::DragBegin, PointerKind::Drag);
  }
  void OnPointer(PointerKind kind, PointerEvent& event) override;

  CallList<float> Changed;

 protected:
  void OnWake() override { Show(); }

 private:
  void Show();

  AUTHORED float _least = 0;
  AUTHORED float _greatest = 1;
  AUTHORED float _value = 0;
  AUTHORED bool _wholeNumbers = false;
  AUTHORED bool _leftwards = false;  // the least value lies at the right
  AUTHORED Ref<Rectangle> _fill;     // its anchors span the share
  AUTHORED Ref<Rectangle> _handle;   // anchored where that ends
};

}  // namespace engine
