#include "home/scene/regions/ClickLockedSound.h"

#include "services/audio/WwiseAudioManager.h"

void ClickLockedSound::OnClick() {
  const float now = Clock::Time();
  if (!EnableAudio || now < _quietUntil) return;
  _clickTime.push_back(now);
  if (std::ssize(_clickTime) < ClickTimesForAudio) return;
  if (now - _clickTime.front() > ClickDurationTime) {
    _clickTime.erase(_clickTime.begin());
    return;
  }
  WwiseAudioManager::Instance()->PostEvent(WwiseAudioManager::EventType::ClickLockedOutdoor);
  _clickTime.clear();
  _quietUntil = now + ClickIntervalTime;
}
