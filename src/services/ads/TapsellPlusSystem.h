#pragma once
#include "services/ads/IADSystem.h"

namespace Tessel::Advertisement {

/// The ad network that this edition uses. The game has only one ad zone there, which all placements share.
class TapsellPlusSystem : public IADSystem {
 public:
  void InitAdSDK() override;
  bool IsRewardedVideoReady(const std::string& placement) override;
  void ShowRewardedVideo(const std::string& placement) override;
  void RequestRewardedVideo(const std::string& placement) override;

 private:
  void DelayRequestRewardedVideo();
  void OnRewardedVideoRequestResponse(std::string zoneId);
  void OnRewardedVideoRequestError(std::string zoneId, std::string message);
  void OnRewardedVideoShown(std::string zoneId);
  void OnRewardedVideoClosed(std::string zoneId);
  void OnRewardedVideoReward(std::string zoneId);
  void OnRewardedVideoError(std::string zoneId, std::string message);

  bool isSDKInited = false;
  bool isRewardedVideoReady = false;  // true: a video is loaded and was not shown yet
  int _showCount = 0;
  Cooldown _betweenRequests;
};

}  // namespace Tessel::Advertisement
