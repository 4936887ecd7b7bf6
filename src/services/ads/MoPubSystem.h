#pragma once
#include "services/ads/IADSystem.h"

namespace Tessel::Advertisement {

/// An ad network that this edition doesn't contain. It never has a video, and its events are never raised.
class MoPubSystem : public IADSystem {
 public:
  void InitAdSDK() override;
  /// Always returns false.
  bool IsRewardedVideoReady(const std::string& placement) override;
  void RequestRewardedVideo(const std::string& placement) override;
  /// Returns the ad unit of the videos.
  std::string GetPlatformID() const;

  // ---- Events of the network.
  void OnSdkInitializedEvent(const std::string& adUnitId);
  void OnRewardedVideoLoadedEvent(const std::string& adUnitId);
  void OnRewardedVideoFailedEvent(const std::string& adUnitId, const std::string& error);
  void OnRewardedVideoExpiredEvent(const std::string& adUnitId);
  void OnRewardedVideoShownEvent(const std::string& adUnitId);
  void OnRewardedVideoClickedEvent(const std::string& adUnitId);
  void OnRewardedVideoFailedToPlayEvent(const std::string& adUnitId, const std::string& error);
  void OnRewardedVideoReceivedRewardEvent(const std::string& adUnitId, const std::string& label, float amount);
  void OnRewardedVideoClosedEvent(const std::string& adUnitId);
  void OnRewardedVideoLeavingApplicationEvent(const std::string& adUnitId);

 private:
  void DelayReqeustRewardedVideo();

  bool _isSDKInit = false;
  std::vector<std::string> _rewardedVideoAdUnits;
  Cooldown _betweenRequests;
};

}  // namespace Tessel::Advertisement
