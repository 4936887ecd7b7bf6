#pragma once

namespace engine {
class Slider;
class TextGraphic;
}  // namespace engine

/// Shows the limits and the value of a slider as texts.
class GoldenFingerSliderDisplay : public Component {
 public:
  Ref<Slider> slider;
  Ref<TextGraphic> minValue;
  Ref<TextGraphic> maxValue;
  Ref<TextGraphic> curValue;

 protected:
  void OnFirstFrame() override;

 private:
  void UpdateTexts(float value);
};
