#include "services/reports/AnalysisSDKInitComp.h"

#include "engine/core/time/Clock.h"
#include "framework/MarlowEventManager.h"
#include "player/UserInfoManager.h"
#include "puzzle/play/run/LevelEvents.h"
#include "services/reports/SensorsAnalysisManager.h"

using MarlowFramework::MarlowEventManager;
using Tessel::Construct::UserInfoManager;

namespace {

constexpr int UPTraceSDKZoneForeign = 0;

}  // namespace

ReportClient AnalysisSDKInitComp::UPTraceClient() { return ReportClient("UPTrace"); }

void AnalysisSDKInitComp::OnFirstFrame() {
  InitSensorTraceAnalysisSDK();
  InitUPTraceAnalysisSDK();
  InitAppsFlyerTraceAnalysisSDK();
  MarlowEventManager::Listen(this, &AnalysisSDKInitComp::OnPuzzleGameEvent);
}

void AnalysisSDKInitComp::InitSensorTraceAnalysisSDK() {
  if (!UserInfoManager::Instance()->Info.WillUseSensorData()) return;
  IsSensorTraceSDKInited = true;
  SensorsAnalysisManager::Instance()->InitSensorSystem();
}

void AnalysisSDKInitComp::InitUPTraceAnalysisSDK() {
  // Don't create UserInfoManager here: reports may be sent while it is being created.
  if (UserInfoManager::HasInstance() && !UserInfoManager::Instance()->Info.WillUseUpTrace()) return;
  Json arguments = Json().Set("productId", AnalysisConstant::UPTRACE_PRODUCE_ID_CafeBazaar());
  arguments.Set("channelId", AnalysisConstant::UPTRACE_CHANNEL_ID()).Set("zone", UPTraceSDKZoneForeign);
  UPTraceClient().Call("initTraceSDK", arguments);
  UPTraceClient().SetStandingAnswer("isTraceSDKInited", true);
}

void AnalysisSDKInitComp::InitAppsFlyerTraceAnalysisSDK() {}

bool AnalysisSDKInitComp::IsUPTraceAnalysisSDKInited() const {
  return UPTraceClient().GetAnswer("isTraceSDKInited") == Json(true);
}

void AnalysisSDKInitComp::CheckSensorTraceSDKInit() {
  if (!IsSensorTraceSDKInited) InitSensorTraceAnalysisSDK();
}

void AnalysisSDKInitComp::CheckUPTraceSDKInit() {
  if (!IsUPTraceAnalysisSDKInited()) InitUPTraceAnalysisSDK();
}

void AnalysisSDKInitComp::CheckAppsFlyerTraceSDKInit() {
  if (!IsAppsFlyerTraceSDKInited) InitAppsFlyerTraceAnalysisSDK();
}

void AnalysisSDKInitComp::OnPuzzleGameEvent(const PuzzleGameMainEvent& e) {
  if (e.EventType == GameEventType::GAME_START_OVER) AnalysisConstant::IsInPuzzleGameLevel = true;
  if (e.EventType == GameEventType::GAME_DESTORY) AnalysisConstant::IsInPuzzleGameLevel = false;
}

void AnalysisSDKInitComp::onConversionDataSuccess(const std::string& conversionData) {
  TrackConversionData(conversionData);
}
void AnalysisSDKInitComp::onConversionDataFail(const std::string&) {}
void AnalysisSDKInitComp::onAppOpenAttribution(const std::string&) {}
void AnalysisSDKInitComp::onAppOpenAttributionFailure(const std::string&) {}

void AnalysisSDKInitComp::TrackConversionData(const std::string& conversionData) {
  if (!conversionData.empty()) SensorsAnalysisManager::Instance()->UpdateAFProfileInfo(conversionData);
}

void AnalysisSDKInitComp::OnEnabled() { _traceAppDuration.Enable(); }
void AnalysisSDKInitComp::OnFrame() { _traceAppDuration.Tick(Clock::Delta()); }
void AnalysisSDKInitComp::OnFocus(bool hasFocus) { _traceAppDuration.ApplicationFocus(hasFocus); }
void AnalysisSDKInitComp::OnPause(bool paused) { _traceAppDuration.ApplicationPause(paused); }
