#include "events/time/ActTypeBase.h"

#include "events/ActivityAudioMapper.h"
#include "events/time/ActivityTypeEx.h"

namespace GameActivity {

const std::string& ActTypeBase::GetActivityId() const { return _activityId; }
void ActTypeBase::Reset(EActivityState& actState) const { actState = EActivityState::Open; }

/// The clock only sets the states Notice, Open and Closed. The event itself sets Summary and Rewarded, and they stay
/// until the end of the reward period.
void ActTypeBase::CheckActivityTime(int timeNow, EActivityState& actState) const {
  const Window window = WindowAt(timeNow);
  if (window == Window::Unknown) return;
  if (window == Window::Notice)
    actState = std::max(actState, EActivityState::Notice);
  else if (window == Window::Open)
    actState = std::max(actState, EActivityState::Open);
  else if (window != Window::Reward || actState <= EActivityState::Open)
    actState = EActivityState::Closed;
}

ActTypeBase::Window ActTypeBase::Now() const { return WindowAt(ActivityTypeEx::GetTimeNow()); }
bool ActTypeBase::IsInOpenPeriod() const { return Now() == Window::Open; }
bool ActTypeBase::IsInRewardPeriod() const { return Now() == Window::Reward; }
bool ActTypeBase::IsNotInClosePeriod() const {
  const Window now = Now();
  return now == Window::Notice || now == Window::Open || now == Window::Reward;
}
bool ActTypeBase::IsAfterRewardPoint() const { return Now() >= Window::Reward; }

void ActTypeBase::JoinActivity(uint32_t&) {}
bool ActTypeBase::IsInCurrentSn(uint32_t) const { return true; }
bool ActTypeBase::IsPrerequisiteComplete() const { return !_prerequisite || _prerequisite->IsCompleted(); }
void ActTypeBase::InitWithAudio() { ActivityAudioMapper::OnNeedAudioBank(_activityId); }
void ActTypeBase::OnNetActState(uint32_t&) {}

void ActTypeBase::Destroy() {
  DestroyPrerequisite();
  ActivityAudioMapper::OnNoNeedAudioBank(_activityId);
}

}  // namespace GameActivity
