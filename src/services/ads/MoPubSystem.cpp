#include "services/ads/MoPubSystem.h"

#include "AdSettings.h"
#include "services/ads/ADSystemManager.h"

namespace Tessel::Advertisement {

void MoPubSystem::InitAdSDK() {
  if (!_isSDKInit) _rewardedVideoAdUnits = {settings::MoPubAndroidVideo};
}

bool MoPubSystem::IsRewardedVideoReady(const std::string& placement) {
  RequestRewardedVideo(placement);
  return false;
}

void MoPubSystem::RequestRewardedVideo(const std::string&) {
  if (_isSDKInit) DelayReqeustRewardedVideo();
}

std::string MoPubSystem::GetPlatformID() const { return settings::MoPubAndroidVideo; }

/// Only starts the minimum interval between two requests. Sends no request, because this edition doesn't contain the
/// SDK of the ad network.
void MoPubSystem::DelayReqeustRewardedVideo() { _betweenRequests.Begin(); }

void MoPubSystem::OnSdkInitializedEvent(const std::string&) {
  _isSDKInit = true;
  DelayReqeustRewardedVideo();
}

void MoPubSystem::OnRewardedVideoLoadedEvent(const std::string&) {}
void MoPubSystem::OnRewardedVideoFailedEvent(const std::string&, const std::string&) { DelayReqeustRewardedVideo(); }
void MoPubSystem::OnRewardedVideoExpiredEvent(const std::string&) {}
void MoPubSystem::OnRewardedVideoShownEvent(const std::string&) { ADSystemManager::Instance()->OnADOpen(); }
void MoPubSystem::OnRewardedVideoClickedEvent(const std::string&) {}

void MoPubSystem::OnRewardedVideoFailedToPlayEvent(const std::string&, const std::string&) {
  ShowFailureTip();
  DelayReqeustRewardedVideo();
}

void MoPubSystem::OnRewardedVideoReceivedRewardEvent(const std::string&, const std::string&, float) {
  ADSystemManager::Instance()->OnAdGiven();
}

void MoPubSystem::OnRewardedVideoClosedEvent(const std::string&) {}

void MoPubSystem::OnRewardedVideoLeavingApplicationEvent(const std::string&) {
  ADSystemManager::Instance()->OnAdAbandon();
}

}  // namespace Tessel::Advertisement
