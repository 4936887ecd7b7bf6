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
  if (activityId == _sceneActivityId) return;
  if (auto bank = GetAudioBankNameFromActId(activityId)) WwiseConfig::TryUnLoadIt(*bank);
}

void ActivityAudioMapper::OnEnterScene(const std::string& activityId) {
  _sceneActivityId = activityId;
  OnNeedAudioBank(activityId);
}

void ActivityAudioMapper::OnLeaveScene() {
  const std::string left = std::exchange(_sceneActivityId, "");
  const auto event = ActivityManager::Instance()->GetActivity(left);
  // False if the event isn't active: its schedule is then ActTypeEmpty, whose activity id is an empty text.
  const bool lives = event && event->ActivityType->GetActivityId() == left;
  if (!lives) OnNoNeedAudioBank(left);
}
