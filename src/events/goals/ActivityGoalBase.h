#pragma once
#include "events/AttribHelper.h"

namespace Protocol {
class ActivityGoalData;
}
class ActivityGoalBase;
class AttribEvent;
using ActivityGoalCallback = Callback<void(ActivityGoalBase&)>;

/// Identifies the owner of a goal: a stage of a live event, or its prerequisite.
struct GoalInfo {
  static constexpr int Prerequisite = -1;

  std::string ActivityId;
  int StageId = 0;
  int GoalIndex = 0;
};

/// A goal of the player. In config sheets, "Level-Ge,50" means: reach at least level 50. "|" separates goals that must
/// all be reached.
class ActivityGoalBase : public Tracked {
 public:
  /// `dataList`: the saved data of each single goal. `passive`: the goal only compares the player's current values, and
  /// doesn't listen for changes.
  virtual void Init(const std::vector<Protocol::ActivityGoalData>& dataList, const std::string& config,
                    const GoalInfo& goalConf, ActivityGoalCallback callback, bool enabled, bool passive) = 0;
  virtual void Destroy() = 0;
  virtual void Reset();
  virtual std::vector<Protocol::ActivityGoalData> GetDataList() const = 0;

  PROPERTY virtual bool Enabled() const;
  /// Only enabled goals count changes.
  virtual void SetEnabled(bool value);
  PROPERTY virtual bool IsCompleted() const = 0;
  /// The progress, limited to GoalQuantity(). RawProgress() has no limit.
  PROPERTY virtual int64_t Progress() const = 0;
  PROPERTY virtual int64_t RawProgress() const;
  PROPERTY virtual int64_t GoalQuantity() const = 0;

  /// Called when a value has changed that goals can count, such as the player's level.
  virtual void OnAttribEvent(const AttribEvent& e) = 0;

  ActivityGoalCallback Callback;  // called when the progress may have changed
  AttribType GoalType = AttribType::Unknown;
  AttribOp OpType = AttribOp::Unknown;
  GoalInfo GoalConf;

 protected:
  bool _enabled = false;
  int64_t _progress = 0;
};
