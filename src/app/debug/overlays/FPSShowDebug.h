#pragma once
#include "engine/ui/Gui.h"

/// Shows the frames per second, measured in real time. The text is green, yellow or red.
class FPSShowDebug : public Component {
 public:
  static int64_t TickToMilliSec(int64_t tick) { return tick / 10000; }
  static Colour ColourOf(int64_t fps);

 protected:
  void OnFirstFrame() override;
  void OnFrame() override;
  void DrawGui() override;

 private:
  gui::Style style;
  int64_t mFrameCount = 0;
  int64_t mLastFrameTime = 0;  // 0 before the first frame
  static inline int64_t mLastFps = 0;
};
