#pragma once
#include "engine/ui/Gui.h"
#include "framework/Singleton.h"

/// Frame rate over two seconds, the last frame's length, and the game's date.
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
