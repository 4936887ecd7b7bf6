#pragma once
#include "engine/core/objects/Component.h"
#include "engine/core/time/Running.h"
#include "engine/ui/Gui.h"

/// A log on the screen, for scenes that hold one. It goes on when the other log is switched off.
class ScreenLogShow : public Component {
 public:
  struct ScreenLog {
    std::string Log;
    float EndShowTime;  // real seconds since the start
  };

  PROPERTY static Ref<ScreenLogShow> Instance() { return _instance; }
  static void AddShowLog(const std::string& log, float showTime);

 protected:
  void OnWake() override;
  void OnFirstFrame() override;
  void DrawGui() override;

 private:
  Routine Prune();

  static inline Ref<ScreenLogShow> _instance;
  gui::Style _style;
  Rect _showRect;
  std::vector<ScreenLog> _showLogsList;
  std::string _logInfoBuilder;
};
