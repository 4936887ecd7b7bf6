#pragma once
#include <string>

#include "engine/core/Callback.h"

namespace engine {

/// The service that brings rewarded ads, each for a zone.
class Ads {
 public:
  static void SetUp(const std::string& appKey);
  /// Asks for an ad to show: the zone, or the zone and what went wrong.
  static void Request(const std::string& zone, Callback<void(std::string)> ready,
                      Callback<void(std::string, std::string)> failed);
  static bool IsReady(const std::string& zone);

  /// Forgets everything with the application.
  static void Clear();
};

}  // namespace engine
