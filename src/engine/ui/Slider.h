#pragma once
#include "engine/ui/Control.h"

namespace engine {

/// Selects a value between two limits. The player presses or drags along the slider's rectangle.
class Slider : public Control {
 public:
  float Value() const { return _value; }
  float Least() const { return _least; }
  float Greatest() const { return _greatest; }
  /// Sets the value, limited to the range. Raises Changed if the value is different.
  void SetValue(float value);
  /// The value's position in the range, 0 to 1.
  float Share() const { return _greatest == _least ? 0 : (_value - _least) / (_greatest - _least); }
  void SetShare(float share) { SetValue(_least + share * (_greatest - _least)); }
  void SetRange(float least, float greatest, bool wholeNumbers);
  /// Swaps the two ends.
  void Mirror() {
    _leftwards = !_leftwards;
    UpdateAppearance();
  }

  PointerKinds HandledKinds() const override {
    return Kinds(PointerKind::Down, PointerKind::DragBegin, PointerKind::Drag);
  }
  void OnPointer(PointerKind kind, PointerEvent& event) override;

  CallList<float> Changed;

 protected:
  void OnWake() override { UpdateAppearance(); }

 private:
  /// Moves the fill and the handle to the current value.
  void UpdateAppearance();

  AUTHORED float _least = 0;
  AUTHORED float _greatest = 1;
  AUTHORED float _value = 0;
  AUTHORED bool _wholeNumbers = false;
  AUTHORED bool _leftwards = false;  // the lowest value is at the right
  AUTHORED Ref<Rectangle> _fill;     // its anchors span the part from the lowest value to the current one
  AUTHORED Ref<Rectangle> _handle;   // anchored at the current value
};

}  // namespace engine
