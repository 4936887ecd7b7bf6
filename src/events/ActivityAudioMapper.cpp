#include "events/ActivityAudioMapper.h"

#include "events/ActivityManager.h"
#include "events/EventKinds.h"

std::optional<WwiseConfig::BankName> ActivityAudioMapper::GetAudioBankNameFromActId(const std::string& activityId) {
  return KindOf(activityId).sounds;
}

void ActivityAudioMapper::OnNeedAudioBank(const std::string& activityId) {
  if (auto bank = GetAudioBankNameFromActId(activityId)) WwiseConfig::TryLoadIt(*bank);
}

void ActivityAudioMapper::OnNoNeedAudioBank(const std::string& activityId) {
  if (activityId == _inSceneOf) return;
  if (auto bank = GetAudioBankNameFromActId(activityId)) WwiseConfig::TryUnLoadIt(*bank);
}

void ActivityAudioMapper::OnEnterScene(const std::string& activityId) {
  _inSceneOf = activityId;
  OnNeedAudioBank(activityId);
}

void ActivityAudioMapper::OnLeaveScene() {
  const std::string left = std::exchange(_inSceneOf, "");
  const auto event = ActivityManager::Instance()->GetActivity(left);
  // An event that isn't active has the schedule ActTypeEmpty, whose id is empty.
  const bool lives = event && event->ActivityType->GetActivityId() == left;
  if (!lives) OnNoNeedAudioBank(left);
}
