#pragma once
#include "framework/SimpleSingleton.h"
#include "services/reports/SensorsConstant.h"

/// The reasons for a reward. The texts of TriggerEventPattern begin with the name of the reason.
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

/// Creates the texts that say in reports why the player gets a reward, for example "RewardTutorial_NAME". Also reads
/// the kind of reward and the order id from such a text.
class TriggerEventPattern : public SimpleSingleton<TriggerEventPattern> {
 public:
  std::string TutorialReward(const std::string& tutorialActionName) const;
  std::string PackBuyReward(const std::string& orderId, const std::string& productId) const;
  /// Returns the reason for items that the player has bought with gold.
  std::string GoldBuyReward(const std::string& bonusId) const;
  std::string CollectPieceReward(const std::string& chapter, int day, int pieceIndex) const;
  std::string AdReward() const;
  std::string ActivityReward(const std::string& activityId, int stageId) const;
  std::string RateReward() const;
  std::string PvpLeagueReward() const;
  std::string HawaiiTripReward() const;
  std::string UpdateVersionReward() const;

  SensorsConstant::RewardType GetSensorRewardType(const std::string& triggerEvent) const;
  /// Returns an empty text if the reward wasn't bought. If an order id contains "_", only the part before that is
  /// returned.
  std::string GetPurchaseOrderId(const std::string& triggerEvent, SensorsConstant::RewardType rewardType) const;
};
