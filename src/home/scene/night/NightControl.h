#pragma once
#include "framework/MarlowGameEvent.h"
#include "home/scene/night/NightBrightField.h"

/// Turns the home to night.
class NightControl : public Component {
 public:
  enum class ENightDepth { None = -1, Light, Middle, Dark };
  class NightOpenEvent : public MarlowFramework::MarlowGameEvent {
   public:
    ENightDepth depth = ENightDepth::None;
    float duration = 0;
    float factor = 0;
  };
  class NightCloseEvent : public MarlowFramework::MarlowGameEvent {
   public:
    float duration = 0;
  };

  // TODO: these change the light, once there is a night.
  static void OpenNightStatic(ENightDepth, float, float) {}
  static void CloseNightStatic(float) {}
  static void ClearAllLampStatic() {}
  // TODO: records and shows the lamp's state, once there is a night.
  static void SwitchLampStatic(const std::vector<Ref<NightBrightField>>&, const std::string&, bool) {}
};
