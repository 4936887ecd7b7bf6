#pragma once
#include "framework/SimpleSingleton.h"
#include "services/reports/standard/IAnalytics.h"

namespace Tessel::Analytics::AdjustSDK {

/// Sends the standard events to an analytics service that identifies events by tokens.
class AdjustWrapper : public SimpleSingleton<AdjustWrapper>, public IAnalytics {
 public:
  void TrackEvent(EEvent eventKey) override;
  void TrackRevenue(double price, const std::string& currency, const std::string& productId,
                    const std::string& payload) override;
};

}  // namespace Tessel::Analytics::AdjustSDK
