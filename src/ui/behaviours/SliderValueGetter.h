#pragma once

namespace engine {
class Slider;
}

/// Shows a slider's value in the text of its object.
class SliderValueGetter : public Component {
 public:
  void Refresh();
  void OnSliderValueChanged(float value);

  Ref<Slider> TargetSlider;
  bool IsFloor = false;  // true: whole numbers; false: two decimals

 protected:
  void OnFirstFrame() override;
};
