#pragma once
#include "engine/files/text/Date.h"

class PackPushConfigData;

/// The period in which a pack is offered, in the local time of the device.
struct SaleWindow {
  enum class Now { Before, Within, After };
  /// Returns nullopt if the rule has no valid start and end.
  static std::optional<SaleWindow> Of(const PackPushConfigData& rule);
  Now CurrentPhase() const;
  int EndOnGameClock() const;

  Date open, close;
};
