#pragma once
#include "events/AttribHelper.h"

class ActivityFailConditionInfoData;

/// What a live event does when it fails. Reload: starts again from the beginning. Retain: keeps the player's progress.
enum class EFailResult { Unknown, Reload, Retain };
enum class ERecoverType { Unknown, Disposable, Continues, RefreshEveryDay };
enum class ERecoverCurrency { Unknown, Gold };

/// Rules for a live event with its own lives: when the event counts as failed, and how the player gets lives again.
/// Only FailTimeStamp is saved.
class FailInfoConfig {
 public:
  struct Failure {
    bool isFailed = false;
    /// What the event does. Only the first call of TestIsFailed() after a failure returns it; later calls return
    /// Unknown.
    EFailResult result = EFailResult::Unknown;
  };
  struct Recovery {
    bool recovered = false;
    ERecoverType type = ERecoverType::Unknown;
    int count = 0;  // lives to add, up to max
    int max = 0;
  };

  explicit FailInfoConfig(const ActivityFailConditionInfoData& row);
  /// Stores the result in IsFailed, and the time of a new failure in FailTimeStamp.
  Failure TestIsFailed(int lives);
  /// Ends the failure if its time is over. The caller must add the returned lives.
  Recovery TestRecovered();
  int RecoverRestTime() const;
  /// Ends the failure. Doesn't change the rules.
  void Reset();

  bool IsFailed = false;
  int FailTimeStamp = 0;  // local time, like TimeUtility::GetTimeNow(); 0: not failed

  int BornNum = 0;
  int MaxNum = 0;
  int FailRecCount = 0;
  int FailRecMax = 0;
  int FailRecoverPrice = 0;
  int FailBuyCount = 0;  // lives per purchase
  ERecoverCurrency FailRecoverCurrency = ERecoverCurrency::Unknown;

 private:
  AttribOp _failConditionOpType = AttribOp::Unknown;
  int _failConditionOpNum = 0;
  EFailResult _failResult = EFailResult::Unknown;
  ERecoverType _recoverType = ERecoverType::Unknown;
  int _failRecTime = 0;
};
