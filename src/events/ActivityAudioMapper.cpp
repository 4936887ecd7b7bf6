#include "events/ActivityAudioMapper.h"

#include "events/EventKinds.h"

std::optional<WwiseConfig::BankName> ActivityAudioMapper::GetAudioBankNameFromActId(const std::string& activityId) {
  return KindOf(activityId).sounds;
}

void ActivityAudioMapper::OnNeedAudioBank(const std::string& activityId) {
  if (auto bank = GetAudioBankNameFromActId(activityId)) WwiseConfig::TryLoadIt(*bank);
}

void ActivityAudioMapper::OnNoNeedAudioBank(const std::string& activityId) {
  if (auto bank = GetAudioBankNameFromActId(activityId)) WwiseConfig::TryUnLoadIt(*bank);
}
