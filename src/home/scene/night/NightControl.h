#pragma once
#include "home/scene/night/NightBrightField.h"

/// Turns the home to night.
class NightControl : public Component {
 public:
  // TODO: records and shows the lamp's state, once there is a night.
  static void SwitchLampStatic(const std::vector<Ref<NightBrightField>>&, const std::string&, bool) {}
};
