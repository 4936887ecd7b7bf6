#pragma once
#include "events/AttribHelper.h"

namespace Protocol {
class ActivityGoalData;
}
class ActivityGoalBase;
class AttribEvent;
using ActivityGoalCallback = Callback<void(ActivityGoalBase&)>;

/// Whose goal it is.
struct GoalInfo {
  static constexpr int Prerequisite = -1;

  std::string ActivityId;
  int StageId = 0;
  int GoalIndex = 0;
};

/// Something to reach, written as "Level-Ge,50", or as several of these joined by "|".
class ActivityGoalBase : public Tracked {
 public:
  /// dataList holds what was saved of each single goal. A passive goal reads the player's present state and hears of no
  /// change.
  virtual void Init(const std::vector<Protocol::ActivityGoalData>& dataList, const std::string& config,
                    const GoalInfo& goalConf, ActivityGoalCallback callback, bool enabled, bool passive) = 0;
  virtual void Destroy() = 0;
  virtual void Reset();
  virtual std::vector<Protocol::ActivityGoalData> GetDataList() const = 0;

  PROPERTY virtual bool Enabled() const;
  /// Only enabled goals count what happens.
  virtual void SetEnabled(bool value);
  PROPERTY virtual bool IsCompleted() const = 0;
  /// At most GoalQuantity.
  PROPERTY virtual int64_t Progress() const = 0;
  PROPERTY virtual int64_t RawProgress() const;
  PROPERTY virtual int64_t GoalQuantity() const = 0;

  /// Something that it may count has changed.
  virtual void OnAttribEvent(const AttribEvent& e) = 0;

  ActivityGoalCallback Callback;  // it has changed
  AttribType GoalType = AttribType::Unknown;
  AttribOp OpType = AttribOp::Unknown;
  GoalInfo GoalConf;

 protected:
  bool _enabled = false;
  int64_t _progress = 0;
};
