#pragma once
#include "events/stages/ActivityStageBase.h"

/// A stage that is configured by a row of ActivityStageInfo.
class ActivityStage : public ActivityStageBase {
 public:
  void Init(bool activityEnabled, Link<const Protocol::ActivityStageData> data, const ActivityStageInfoData& row,
            ActivityStageCallback callback) override;
  void Destroy() override;
  void Reset() override;
  Protocol::ActivityStageData GetData() const override;

 private:
  void InitActivityGoal(bool activityEnabled, const std::vector<Protocol::ActivityGoalData>& goalData,
                        const std::string& config);
  void DestroyGoal();
  void OnGoalChanged(ActivityGoalBase& goal);
};
