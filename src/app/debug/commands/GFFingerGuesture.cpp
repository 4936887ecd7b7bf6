#include "app/debug/commands/GFFingerGuesture.h"

#include "engine/ui/Image.h"
#include "framework/timers/TimerUtility.h"

void GFFingerGuesture::OnLongPress() {
  if (showedFinger) return;
  Show(true);
  // Don't use a frame timer here: leaving a level cancels frame timers, and the picture would stay visible.
  TimerUtility::Instance()->AddDelay(
      "GFFingerGuesture", 3, [self = Ref<GFFingerGuesture>(this)] { self->Show(false); }, Object());
}

void GFFingerGuesture::Show(bool shown) {
  showedFinger = shown;
  Ref<Image> image = Object()->Get<Image>();
  image->SetTakesPointer(shown);
  image->SetAlpha(shown ? 1 : 0);
}
