#pragma once
#include "framework/SimpleSingleton.h"
#include "services/reports/SensorsConstant.h"

// TODO: with the reports.
class TriggerEventPattern : public SimpleSingleton<TriggerEventPattern> {
 public:
  SensorsConstant::RewardType GetSensorRewardType(const std::string&) const { return {}; }
  std::string GetPurchaseOrderId(const std::string&, SensorsConstant::RewardType) const { return ""; }
};
