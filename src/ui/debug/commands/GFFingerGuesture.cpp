#include "ui/debug/commands/GFFingerGuesture.h"

#include "engine/ui/Image.h"
#include "framework/timers/TimerUtility.h"

void GFFingerGuesture::OnLongPress() {
  if (showedFinger) return;
  Show(true);
  // Leaving a level drops all frame timers, and it would stay for good.
  TimerUtility::Instance()->AddDelay(
      "GFFingerGuesture", 3, [self = Ref<GFFingerGuesture>(this)] { self->Show(false); }, Object());
}

void GFFingerGuesture::Show(bool shown) {
  showedFinger = shown;
  Ref<Image> image = Object()->Get<Image>();
  image->SetTakesPointer(shown);
  image->SetAlpha(shown ? 1 : 0);
}
