/*
 * Turns each call into a named message with Json arguments for the Bridge class, and holds back
 * events and profiles until InitSensorsData has run.
 */
#include "services/reports/SensorsDataAndroid.h"

#include "engine/devices/ReportClient.h"
#include "engine/files/Device.h"

void SensorsDataAndroid::InitSensorsData(const std::string& serverurl, const std::string& configurl, bool isdebug) {
  Json arguments = Json().Set("server", serverurl).Set("config", configurl).Set("debug", isdebug ? 1 : 0);
  ReportClient(Bridge).Call("initSensorData", arguments.Set("device", Device::Facts().Id));
  // Set last, so nothing is sent before the start message. Calls made earlier are dropped, not
  // queued.
  _initOK = true;
}

void SensorsDataAndroid::TrackEvent(const std::string& eventName, const Json& param) {
  if (_initOK) ReportClient(Bridge).Call("trackEvent", Json().Set("event", eventName).Set("properties", param));
}

void SensorsDataAndroid::SetProfile(const Json& param) {
  if (_initOK) ReportClient(Bridge).Call("setProfile", Json().Set("properties", param));
}
