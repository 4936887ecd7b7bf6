#pragma once

namespace engine {
class Slider;
class TextGraphic;
}  // namespace engine

/// Writes a slider's ends and value beside it.
class GoldenFingerSliderDisplay : public Component {
 public:
  Ref<Slider> slider;
  Ref<TextGraphic> minValue;
  Ref<TextGraphic> maxValue;
  Ref<TextGraphic> curValue;

 protected:
  void OnFirstFrame() override;

 private:
  void OnValueChanged(float value);
};
