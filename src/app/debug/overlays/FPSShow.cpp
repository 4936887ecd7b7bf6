#include "app/debug/overlays/FPSShow.h"

#include "clock/TimeUtility.h"
#include "engine/core/time/Clock.h"
#include "engine/draw/Display.h"
#include "engine/files/text/Text.h"

void FPSShow::OnWake() {
  Singleton::OnWake();
  style.colour = {0, 1, 0, 1};
  style.fontSize = std::floor(Display::Height() * 0.028f);
}

void FPSShow::OnFrame() {
  ++fpsCount;
  startTime = std::exchange(endTime, static_cast<float>(Clock::Time()));
  fpsPassTime += Clock::Delta();
  if (fpsPassTime <= 2) return;
  fps = fpsCount / fpsPassTime;
  fpsPassTime = 0;
  fpsCount = 0;
}

void FPSShow::DrawGui() {
  gui::Label(showRect,
             Format("FPS:{0:0.00}, DTime:{1:0.0000}, {2}", fps, endTime - startTime,
                    TimeUtility::TimeStampToStr_Date(TimeUtility::GetTimeNow())),
             style);
}
