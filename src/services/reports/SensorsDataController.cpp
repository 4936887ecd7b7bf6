/*
 * Builds the service's addresses and forwards events and profiles to the platform's implementation
 * once Init has chosen it.
 */
#include "services/reports/SensorsDataController.h"

#include "net/GameSetting.h"
#include "services/reports/SensorsDataAndroid.h"

namespace {

// `path` must begin with a slash, because it directly follows the port.
std::string Address(const char* path) { return "https://" + GameSetting::Instance()->AnalyticsHost + ":8443" + path; }

}  // namespace

std::string SensorsDataController::SERVER_URL() { return Address("/sa?project=P1"); }

std::string SensorsDataController::CONFIG_URL() { return Address("/config/"); }

void SensorsDataController::Init(bool) {
  // Assigned before the start call, so IsStarted tells that Init was reached, not that the service
  // answered.
  _instance = SensorsDataAndroid::Instance();
  _instance->InitSensorsData(SERVER_URL(), CONFIG_URL(), false);
}

bool SensorsDataController::IsStarted() { return static_cast<bool>(_instance); }

void SensorsDataController::TrackEvent(const std::string& name, const Json& parm) {
  if (_instance) _instance->TrackEvent(name, parm);
}

void SensorsDataController::SetProfile(const Json& parm) {
  if (_instance) _instance->SetProfile(parm);
}
