#pragma once
#include "engine/devices/ReportClient.h"
#include "framework/Singleton.h"
#include "services/reports/TraceAppDuration.h"

class PuzzleGameMainEvent;

/// Starts the analytics services. Also forwards events that only a component receives: focus, pause, and the results of
/// the ad attribution service, which finds out which ad led a player to install the game.
class AnalysisSDKInitComp : public MarlowFramework::Singleton<AnalysisSDKInitComp> {
 public:
  static ReportClient UPTraceClient();

  void InitSensorTraceAnalysisSDK();
  void InitUPTraceAnalysisSDK();
  /// Does nothing, because this edition doesn't use the ad attribution service.
  void InitAppsFlyerTraceAnalysisSDK();
  // These functions start their service if it isn't running yet.
  void CheckSensorTraceSDKInit();
  void CheckUPTraceSDKInit();
  void CheckAppsFlyerTraceSDKInit();

  bool IsSensorTraceSDKInited = false;
  bool IsAppsFlyerTraceSDKInited = false;
  PROPERTY bool IsUPTraceAnalysisSDKInited() const;

  /// Updates AnalysisConstant::IsInPuzzleGameLevel. Reports nothing.
  void OnPuzzleGameEvent(const PuzzleGameMainEvent& e);

  // The ad attribution service calls these four functions by name.
  void onConversionDataSuccess(const std::string& conversionData);
  void onConversionDataFail(const std::string& error);
  void onAppOpenAttribution(const std::string& attributionData);
  void onAppOpenAttributionFailure(const std::string& error);
  void TrackConversionData(const std::string& conversionData);

 protected:
  void OnEnabled() override;
  void OnFirstFrame() override;
  void OnFrame() override;
  void OnFocus(bool hasFocus) override;
  void OnPause(bool paused) override;

 private:
  TraceAppDuration _traceAppDuration;
};
