#pragma once
#include "engine/core/objects/Component.h"
#include "engine/core/time/Running.h"
#include "engine/ui/Gui.h"

/// Shows log lines on the screen, in scenes that contain this component. Works even if the normal log is off.
class ScreenLogShow : public Component {
 public:
  struct ScreenLog {
    std::string Log;
    float EndShowTime;  // in real seconds since the game started
  };

  PROPERTY static Ref<ScreenLogShow> Instance() { return _instance; }
  static void AddShowLog(const std::string& log, float showTime);

 protected:
  void OnWake() override;
  void OnFirstFrame() override;
  void DrawGui() override;

 private:
  Routine RemoveExpiredLines();

  static inline Ref<ScreenLogShow> _instance;
  gui::Style _style;
  Rect _showRect;
  std::vector<ScreenLog> _showLogsList;
  std::string _logInfoBuilder;
};
