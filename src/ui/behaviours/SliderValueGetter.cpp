#include "ui/behaviours/SliderValueGetter.h"

#include "engine/files/text/Text.h"
#include "engine/ui/Slider.h"
#include "engine/ui/TextGraphic.h"

void SliderValueGetter::OnFirstFrame() { Refresh(); }

void SliderValueGetter::Refresh() {
  if (!TargetSlider) return;
  const Callback<void(float)> follow{this, &SliderValueGetter::OnSliderValueChanged};
  TargetSlider->Changed.Remove(follow);
  TargetSlider->Changed.Add(follow);
  OnSliderValueChanged(TargetSlider->Value());
}

void SliderValueGetter::OnSliderValueChanged(float value) {
  if (Ref<TextGraphic> label = Object()->Get<TextGraphic>())
    label->SetText(IsFloor ? ToText(ToInt(value)) : Format("{0:F}", value));
}
