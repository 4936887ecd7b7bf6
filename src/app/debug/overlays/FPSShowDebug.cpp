#include "app/debug/overlays/FPSShowDebug.h"

#include "engine/core/time/Clock.h"
#include "engine/draw/Display.h"
#include "engine/files/text/Text.h"

void FPSShowDebug::OnFirstFrame() { style.fontSize = std::floor(Display::Height() * 0.04f); }

void FPSShowDebug::OnFrame() {
  ++mFrameCount;
  const int64_t now = TickToMilliSec(Clock::UtcTicks());
  if (mLastFrameTime == 0) mLastFrameTime = now;
  if (now - mLastFrameTime < 1000) return;
  mLastFps = static_cast<int64_t>(mFrameCount / ((now - mLastFrameTime) / 1000.0f));
  mFrameCount = 0;
  mLastFrameTime = now;
}

Colour FPSShowDebug::ColourOf(int64_t fps) {
  return fps > 50 ? Colour{0, 1, 0, 1} : fps > 40 ? Colour{1, 1, 0, 1} : Colour{1, 0, 0, 1};
}

void FPSShowDebug::DrawGui() {
  style.colour = ColourOf(mLastFps);
  gui::Label({50, 32, 64, 50}, "fps:\u00a0" + ToText(mLastFps), style);
}
