#include "events/time/ActTypeBase.h"

#include "events/ActivityAudioMapper.h"
#include "events/time/ActivityTypeEx.h"

namespace GameActivity {

const std::string& ActTypeBase::GetActivityId() const { return _activityId; }
void ActTypeBase::Reset(EActivityState& actState) const { actState = EActivityState::Open; }

/// The clock only sets the states Notice, Open and Closed. The event itself sets Summary and Rewarded, and they stay
/// until the end of the reward period.
void ActTypeBase::CheckActivityTime(int timeNow, EActivityState& actState) const {
  const Phase phase = PhaseAt(timeNow);
  if (phase == Phase::Unknown) return;
  if (phase == Phase::Notice)
    actState = std::max(actState, EActivityState::Notice);
  else if (phase == Phase::Open)
    actState = std::max(actState, EActivityState::Open);
  else if (phase != Phase::Reward || actState <= EActivityState::Open)
    actState = EActivityState::Closed;
}

ActTypeBase::Phase ActTypeBase::CurrentPhase() const { return PhaseAt(ActivityTypeEx::GetTimeNow()); }
bool ActTypeBase::IsInOpenPeriod() const { return CurrentPhase() == Phase::Open; }
bool ActTypeBase::IsInRewardPeriod() const { return CurrentPhase() == Phase::Reward; }
bool ActTypeBase::IsNotInClosePeriod() const {
  const Phase now = CurrentPhase();
  return now == Phase::Notice || now == Phase::Open || now == Phase::Reward;
}
bool ActTypeBase::IsAfterRewardPoint() const { return CurrentPhase() >= Phase::Reward; }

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
