#pragma once
#include "engine/files/text/Date.h"

class PackPushConfigData;

/// The days between which a pack is offered, on the device's own clock.
struct SaleWindow {
  enum class Now { Before, Within, After };
  /// None when the rule names no two dates.
  static std::optional<SaleWindow> Of(const PackPushConfigData& rule);
  Now Place() const;
  int EndOnGameClock() const;

  Date open, close;
};
