#include "services/ads/TapsellPlusSystem.h"

#include "AdSettings.h"
#include "engine/devices/Ads.h"
#include "engine/files/text/Text.h"
#include "framework/timers/TimerUtility.h"
#include "services/ads/ADSystemManager.h"

namespace Tessel::Advertisement {
namespace {

constexpr float StartTimeout = 10;  // maximum seconds until a video must start

}  // namespace

void TapsellPlusSystem::InitAdSDK() {
  if (std::exchange(isSDKInited, true)) return;
  Ads::SetUp(settings::TapsellAppKey);
  DelayRequestRewardedVideo();
}

bool TapsellPlusSystem::IsRewardedVideoReady(const std::string&) {
  if (!isRewardedVideoReady) DelayRequestRewardedVideo();
  return isRewardedVideoReady;
}

/// A reward may be reported late, when the next video is already running or when this object was replaced. So each
/// video has its own copy of the reward callback.
void TapsellPlusSystem::ShowRewardedVideo(const std::string& placement) {
  if (!isSDKInited) return;
  isRewardedVideoReady = false;
  const auto ads = ADSystemManager::Instance();
  const int showing = ++_showCount;
  const auto onReward = [self = Ref(this), placement, showing,
                         pay = ads->DelADGivenRewardCallback](const std::string& zoneId) {
    const bool isLatest = self && self->_showCount == showing;
    if (isLatest) return self->OnRewardedVideoReward(zoneId);
    pay(placement, "");
  };
  const auto isAnswered = std::make_shared<bool>(false);
  const auto onError = [self = Ref(this), isAnswered, isAwaited = ads->IsAwaited](const std::string& zoneId,
                                                                                  const std::string& message) {
    const bool hasGoneOn = isAwaited && !isAwaited();
    if (!std::exchange(*isAnswered, true) && self && !hasGoneOn) self->OnRewardedVideoError(zoneId, message);
  };
  const auto onShown = [self = Ref(this), isAnswered](const std::string& zoneId) {
    *isAnswered = true;
    if (self) self->OnRewardedVideoShown(zoneId);
  };
  Ads::Show(settings::TapsellRewardedZone, onShown, {this, &TapsellPlusSystem::OnRewardedVideoClosed}, onReward,
            onError);
  // The network may never answer. Then report an error, unless the player has started another video in the meantime.
  TimerUtility::Instance()->AddDelay(Format("Video{0}", showing), StartTimeout, [self = Ref(this), showing, onError] {
    if (self && self->_showCount == showing) onError(settings::TapsellRewardedZone, "no answer");
  });
}

void TapsellPlusSystem::RequestRewardedVideo(const std::string&) {
  if (isSDKInited) DelayRequestRewardedVideo();
}

/// Requests a video. Does nothing during the pause after the last request; the next call of IsRewardedVideoReady()
/// tries again.
void TapsellPlusSystem::DelayRequestRewardedVideo() {
  if (!_betweenRequests.Begin()) return;
  Ads::Request(settings::TapsellRewardedZone, {this, &TapsellPlusSystem::OnRewardedVideoRequestResponse},
               {this, &TapsellPlusSystem::OnRewardedVideoRequestError});
}

void TapsellPlusSystem::OnRewardedVideoRequestResponse(std::string) { isRewardedVideoReady = true; }

void TapsellPlusSystem::OnRewardedVideoRequestError(std::string, std::string) { DelayRequestRewardedVideo(); }

void TapsellPlusSystem::OnRewardedVideoShown(std::string) { ADSystemManager::Instance()->OnADOpen(); }

void TapsellPlusSystem::OnRewardedVideoClosed(std::string) { DelayRequestRewardedVideo(); }

void TapsellPlusSystem::OnRewardedVideoReward(std::string) { ADSystemManager::Instance()->OnAdGiven(); }

void TapsellPlusSystem::OnRewardedVideoError(std::string, std::string) { ShowFailureTip(); }

}  // namespace Tessel::Advertisement
