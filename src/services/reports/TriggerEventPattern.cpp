/*
 * Writes the reason for a reward as one text, with the parts joined by "_" and the
 * TriggerEventType name in front. The readers below depend on that layout: GetSensorRewardType
 * compares the front of the text, and its result tells GetPurchaseOrderId whether there is an
 * order id to cut out.
 */
#include "services/reports/TriggerEventPattern.h"

#include "engine/files/text/Text.h"

using Trigger = TriggerEventType;

std::string TriggerEventPattern::TutorialReward(const std::string& tutorialActionName) const {
  return Format("{0}_{1}", Trigger::RewardTutorial, tutorialActionName);
}
// The order id must stay directly after the reason, because GetPurchaseOrderId reads the second
// piece.
std::string TriggerEventPattern::PackBuyReward(const std::string& orderId, const std::string& productId) const {
  return Format("{0}_{1}_{2}", Trigger::RewardPackBuy, orderId, productId);
}
std::string TriggerEventPattern::GoldBuyReward(const std::string& bonusId) const {
  return Format("{0}_{1}", Trigger::RewardGoldBuy, bonusId);
}
// Chapter "C", day 3 and piece 1 give "RewardCollectPiece_C_3_1".
std::string TriggerEventPattern::CollectPieceReward(const std::string& chapter, int day, int pieceIndex) const {
  return Format("{0}_{1}_{2}_{3}", Trigger::RewardCollectPiece, chapter, day, pieceIndex);
}
std::string TriggerEventPattern::ActivityReward(const std::string& activityId, int stageId) const {
  return Format("{0}_{1}_{2}", Trigger::RewardActivity, activityId, stageId);
}
std::string TriggerEventPattern::AdReward() const { return ToText(Trigger::RewardAd); }
std::string TriggerEventPattern::RateReward() const { return ToText(Trigger::RateUs); }
std::string TriggerEventPattern::PvpLeagueReward() const { return ToText(Trigger::RewardPVPLeagueActivity); }
std::string TriggerEventPattern::HawaiiTripReward() const { return ToText(Trigger::RewardHawaiiTrip); }
std::string TriggerEventPattern::UpdateVersionReward() const { return ToText(Trigger::UpdateVersionReward); }

SensorsConstant::RewardType TriggerEventPattern::GetSensorRewardType(const std::string& triggerEvent) const {
  using enum SensorsConstant::RewardType;
  // No name here is the start of another, so the order of the rows doesn't matter. Check this when
  // adding a reason: one that begins with "RewardAd" would also match that row.
  constexpr std::pair<Trigger, SensorsConstant::RewardType> Types[] = {
      {Trigger::RewardCollectPiece, taskreward},
      {Trigger::RewardTutorial, res_tutorialreward},
      {Trigger::RewardPackBuy, res_purchase},
      {Trigger::RewardAd, res_adreward},
      {Trigger::RateUs, res_rate},
      {Trigger::RewardPVPLeagueActivity, pvp_leaguereward},
      {Trigger::RewardHawaiiTrip, res_HawaiiTrip},
      {Trigger::UpdateVersionReward, res_updateversionreward}};
  for (const auto& [trigger, type] : Types)
    if (triggerEvent.starts_with(ToText(trigger))) return type;
  // RewardActivity and RewardGoldBuy have no row and end here, as do empty and unknown texts.
  return res_activereward;
}

std::string TriggerEventPattern::GetPurchaseOrderId(const std::string& triggerEvent,
                                                    SensorsConstant::RewardType rewardType) const {
  if (rewardType != SensorsConstant::RewardType::res_purchase) return "";
  // "RewardPackBuy_A1_P2" splits into "RewardPackBuy", "A1" and "P2", so the result is "A1".
  // Without any "_" there is one piece, and the result is empty.
  std::vector<std::string> pieces = Split(triggerEvent, '_');
  return pieces.size() > 1 ? pieces[1] : "";
}
