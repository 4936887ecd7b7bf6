#include "app/debug/commands/GoldenFingerSliderDisplay.h"

#include "engine/files/text/Text.h"
#include "engine/ui/Slider.h"
#include "engine/ui/TextGraphic.h"

void GoldenFingerSliderDisplay::OnFirstFrame() {
  slider->Changed.Add({this, &GoldenFingerSliderDisplay::UpdateTexts});
  UpdateTexts(slider->Value());
}

/// Updates the limits together with the value, because all parameters use the same slider.
void GoldenFingerSliderDisplay::UpdateTexts(float value) {
  minValue->SetText(ToText(slider->Least()));
  maxValue->SetText(ToText(slider->Greatest()));
  curValue->SetText(ToText(value));
}
