#pragma once

class BonusItemInfoData;

// TODO: with the reports.
class SensorRewardDatas {
 public:
  SensorRewardDatas(const std::vector<Shared<const BonusItemInfoData>>&, int) {}
};
