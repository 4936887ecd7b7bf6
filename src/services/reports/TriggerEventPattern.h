#pragma once
#include "framework/SimpleSingleton.h"
#include "services/reports/SensorsConstant.h"

/// The leading words of the trigger texts.
enum class TriggerEventType {
  RewardTutorial,
  RewardPackBuy,
  RewardGoldBuy,
  RewardCollectPiece,
  RewardAd,
  RewardActivity,
  RateUs,
  RewardPVPLeagueActivity,
  RewardHawaiiTrip,
  UpdateVersionReward
};

/// Every grant carries a text that tells why it is given. They are written here, and read back for its report.
class TriggerEventPattern : public SimpleSingleton<TriggerEventPattern> {
 public:
  std::string TutorialReward(const std::string& tutorialActionName) const;
  std::string PackBuyReward(const std::string& orderId, const std::string& productId) const;
  std::string GoldBuyReward(const std::string& bonusId) const;
  std::string CollectPieceReward(const std::string& chapter, int day, int pieceIndex) const;
  std::string AdReward() const;
  std::string ActivityReward(const std::string& activityId, int stageId) const;
  std::string RateReward() const;
  std::string PvpLeagueReward() const;
  std::string HawaiiTripReward() const;
  std::string UpdateVersionReward() const;

  SensorsConstant::RewardType GetSensorRewardType(const std::string& triggerEvent) const;
  /// Empty unless it is a purchase. An order id ends at its first "_".
  std::string GetPurchaseOrderId(const std::string& triggerEvent, SensorsConstant::RewardType rewardType) const;
};
