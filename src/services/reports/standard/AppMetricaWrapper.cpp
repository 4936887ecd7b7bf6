#include "services/reports/standard/AppMetricaWrapper.h"

#include "engine/devices/ReportClient.h"
#include "engine/files/text/Text.h"

namespace Tessel::Analytics::AppMetricaSDK {

void AppMetricaWrapper::TrackEvent(EEvent eventKey) {
  ReportClient("AppMetrica").Call("reportEvent", Json().Set("event", ToText(eventKey)));
}

void AppMetricaWrapper::TrackRevenue(double price, const std::string& currency, const std::string& productId,
                                     const std::string& payload) {
  Json revenue = Json().Set("price", price).Set("currency", currency).Set("quantity", 1);
  ReportClient("AppMetrica").Call("reportRevenue", revenue.Set("productId", productId).Set("payload", payload));
}

}  // namespace Tessel::Analytics::AppMetricaSDK
