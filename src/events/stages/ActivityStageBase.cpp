#include "events/stages/ActivityStageBase.h"

#include "Activity.pb.h"

ActivityStageBase::~ActivityStageBase() = default;

bool ActivityStageBase::Enabled() const { return _enabled; }

void ActivityStageBase::SetEnabled(bool value) {
  if (!AllowEnable && _enabled) value = false;
  if (value == _enabled) return;
  _enabled = value;
  if (_goal) _goal->SetEnabled(value && !IsCompleted() && !IsRewarded());
}

bool ActivityStageBase::IsCompleted() const {
  if (_goal) _isCompleted = _goal->IsCompleted();
  return _isCompleted;
}

bool ActivityStageBase::IsRewarded() const { return _isRewarded; }
void ActivityStageBase::SetIsRewarded(bool value) { _isRewarded = value; }
Ref<ActivityGoalBase> ActivityStageBase::Goal() const { return _goal.get(); }
