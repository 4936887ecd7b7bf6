#pragma once
#include "engine/core/Link.h"
#include "engine/core/Owned.h"
#include "events/goals/ActivityGoalBase.h"

class ActivityStageBase;
class ActivityStageInfoData;
namespace Protocol {
class ActivityStageData;
}
using ActivityStageCallback = Callback<void(ActivityStageBase&)>;

/// A step of a live event: a goal and its reward.
class ActivityStageBase : public Tracked {
 public:
  ~ActivityStageBase() override;
  virtual void Init(bool activityEnabled, Link<const Protocol::ActivityStageData> data,
                    const ActivityStageInfoData& row, ActivityStageCallback callback) = 0;
  virtual void Destroy() = 0;
  virtual void Reset() = 0;
  virtual Protocol::ActivityStageData GetData() const = 0;

  /// True if the stage counts progress now.
  PROPERTY virtual bool Enabled() const;
  virtual void SetEnabled(bool value);
  PROPERTY virtual bool IsCompleted() const;
  PROPERTY virtual bool IsRewarded() const;
  virtual void SetIsRewarded(bool value);
  PROPERTY Ref<ActivityGoalBase> Goal() const;

  ActivityStageCallback Callback;  // called when the progress of the goal may have changed
  std::string ActivityId;
  int StageId = 0;
  bool AllowEnable = true;

 protected:
  bool _enabled = false;
  mutable bool _isCompleted = false;  // last value of the goal's IsCompleted()
  bool _isRewarded = false;
  Owned<ActivityGoalBase> _goal;
};
