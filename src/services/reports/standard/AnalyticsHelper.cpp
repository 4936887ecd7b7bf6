#include "services/reports/standard/AnalyticsHelper.h"

#include "engine/files/Preferences.h"
#include "engine/files/text/Text.h"
#include "services/reports/standard/AdjustWrapper.h"
#include "services/reports/standard/AppMetricaWrapper.h"

namespace Tessel::Analytics {
namespace {

std::array<IAnalytics*, 2> Services() {
  return {&*AdjustSDK::AdjustWrapper::Instance(), &*AppMetricaSDK::AppMetricaWrapper::Instance()};
}

}  // namespace

void AnalyticsHelper::TrackEvent(EEvent eventKey, bool checkFirst) {
  if (checkFirst) {
    const std::string key = PrefKeyPrefix + ToText(eventKey);
    if (Preferences::GetInt(key) > 0) return;
    Preferences::SetInt(key, 1);
  }
  for (IAnalytics* service : Services()) service->TrackEvent(eventKey);
}

void AnalyticsHelper::TrackRevenue(double IRRPrice, const std::string& productId, const std::string& payload) {
  const double price = IRRPrice * static_cast<double>(Constants::IRR2USDRateForAnalytics);
  for (IAnalytics* service : Services()) service->TrackRevenue(price, Constants::DefaultCurrency, productId, payload);
}

}  // namespace Tessel::Analytics
