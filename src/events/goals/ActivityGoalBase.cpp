#include "events/goals/ActivityGoalBase.h"

#include "Activity.pb.h"

void ActivityGoalBase::Reset() { _progress = 0; }
bool ActivityGoalBase::Enabled() const { return _enabled; }
void ActivityGoalBase::SetEnabled(bool value) { _enabled = value; }
int64_t ActivityGoalBase::RawProgress() const { return _progress; }
