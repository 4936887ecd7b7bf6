#include "events/ActivityAudioMapper.h"

std::optional<WwiseConfig::BankName> ActivityAudioMapper::GetAudioBankNameFromActId(const std::string& activityId) {
  using enum WwiseConfig::BankName;
  if (activityId == "Act_RocketLeague") return Rocket;
  if (activityId == "Act_HawaiiTrip") return HawaiiTrip;
  if (activityId == "Act_Safebox") return SafeBox;
  if (activityId == "Act_SublineConstruct_Hawaii_2020") return HawaiiTrip_02;
  return std::nullopt;
}

void ActivityAudioMapper::OnNeedAudioBank(const std::string& activityId) {
  if (auto bank = GetAudioBankNameFromActId(activityId)) WwiseConfig::TryLoadIt(*bank);
}

void ActivityAudioMapper::OnNoNeedAudioBank(const std::string& activityId) {
  if (auto bank = GetAudioBankNameFromActId(activityId)) WwiseConfig::TryUnLoadIt(*bank);
}
