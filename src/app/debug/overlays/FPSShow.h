#pragma once
#include "engine/ui/Gui.h"
#include "framework/Singleton.h"

/// Shows the average frame rate of the last two seconds, the duration of the last frame, and the date of the game
/// clock.
class FPSShow : public MarlowFramework::Singleton<FPSShow> {
 protected:
  void OnWake() override;
  void OnFrame() override;
  void DrawGui() override;

 private:
  float fpsPassTime = 0;
  int fpsCount = 0;
  float fps = 0;
  float startTime = 0, endTime = 0;
  gui::Style style;
  Rect showRect{0, 0, 200, 200};
};
