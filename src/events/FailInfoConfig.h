#pragma once
#include "events/AttribHelper.h"

class ActivityFailConditionInfoData;

/// What the event does when it fails.
enum class EFailResult { Unknown, Reload, Retain };
enum class ERecoverType { Unknown, Disposable, Continues, RefreshEveryDay };
enum class ERecoverCurrency { Unknown, Gold };

/// When an event's counter of lives makes it fail, and how it recovers. Of its state only FailTimeStamp is saved.
class FailInfoConfig {
 public:
  struct Failure {
    bool isFailed = false;
    EFailResult result = EFailResult::Unknown;  // told once for each failure
  };
  struct Recovery {
    bool recovered = false;
    ERecoverType type = ERecoverType::Unknown;
    int count = 0;  // lives to add, up to max
    int max = 0;
  };

  explicit FailInfoConfig(const ActivityFailConditionInfoData& row);
  Failure TestIsFailed(int currNum);
  Recovery TestRecovered();
  int RecoverRestTime() const;
  void Reset();

  bool IsFailed = false;
  int FailTimeStamp = 0;  // shifted, like TimeUtility::GetTimeNow; 0: none

  int BornNum = 0;
  int MaxNum = 0;
  int FailRecCount = 0;
  int FailRecMax = 0;
  int FailRecoverPrice = 0;
  int FailBuyCount = 0;  // what one purchase gives
  ERecoverCurrency FailRecoverCurrency = ERecoverCurrency::Unknown;

 private:
  AttribOp _failConditionOpType = AttribOp::Unknown;
  int _failConditionOpNum = 0;
  EFailResult _failResult = EFailResult::Unknown;
  ERecoverType _recoverType = ERecoverType::Unknown;
  int _failRecTime = 0;
};
