// Reads the state, the stages and the data of an event by its id, and grants the rewards of its stages.
#include "events/ActivityManager.h"
#include "Activity.pb.h"
#include "config/sheets/events/ActivityStageInfoSheet.h"
#include "engine/files/text/Text.h"
#include "events/ActivityUtil.h"
#include "player/Lists.h"
#include "player/UserInfoManager.h"
#include "player/cloud/SaveBase.h"
#include "services/reports/TriggerEventPattern.h"

namespace {

/// Calls a getter of the event. Returns `absent` if the event doesn't exist.
template <class R, class... P, class... A>
R Ask(const std::string& activityId, R absent, R (ActivityBase::*question)(P...) const, A... arguments) {
  auto activity = ActivityManager::Instance()->GetActivity(activityId);
  return activity ? ((*activity).*question)(arguments...) : absent;
}

}  // namespace

int ActivityManager::GetActivityState(const std::string& activityId) const {
  return static_cast<int>(Ask(activityId, EActivityState::Closed, &ActivityBase::ActState));
}
int ActivityManager::GetSecondsToClose(const std::string& activityId) const {
  return Ask(activityId, 0, &ActivityBase::SecondsToClose);
}
int ActivityManager::GetSecondsToOpen(const std::string& activityId) const {
  return Ask(activityId, 0, &ActivityBase::SecondsToOpen);
}
bool ActivityManager::IsActivityClosed(const std::string& activityId) const {
  return Ask(activityId, true, &ActivityBase::IsNotEnableOrClosed);
}
bool ActivityManager::IsActivityCompleted(const std::string& activityId) const {
  return Ask(activityId, false, &ActivityBase::IsCompleted);
}
bool ActivityManager::IsActivityInNotice(const std::string& activityId) const {
  auto activity = GetActivity(activityId);
  return activity && activity->Enabled() && activity->ActState() == EActivityState::Notice;
}
bool ActivityManager::IsActivityOpen(const std::string& activityId) const {
  return Ask(activityId, false, &ActivityBase::IsOpen);
}
bool ActivityManager::IsActivityOpened(const std::string& activityId) const {
  return Ask(activityId, false, &ActivityBase::IsOpened);
}
bool ActivityManager::IsActivityNotClosed(const std::string& activityId) const {
  return Ask(activityId, false, &ActivityBase::IsNotClosed);
}

// ---- Stages.

int ActivityManager::GetActivityStageCount(const std::string& activityId) const {
  return Ask(activityId, 0, &ActivityBase::StageCount);
}
bool ActivityManager::IsStageCompleted(const std::string& activityId, int index) const {
  return GetActivityStageProgressPercent(activityId, index) > 99;
}
int ActivityManager::GetActivityStageProgressPercent(const std::string& activityId, int index) const {
  return Ask(activityId, 0, &ActivityBase::GetProgressPercent, index);
}
int64_t ActivityManager::GetTotalActivityProgress(const std::string& activityId) const {
  return Ask(activityId, int64_t{0}, &ActivityBase::GetTotalProgress);
}
int64_t ActivityManager::GetTotalActivityGoalQuantity(const std::string& activityId) const {
  return Ask(activityId, int64_t{0}, &ActivityBase::GetTotalGoalQuantity);
}
int64_t ActivityManager::GetActivityStageAccumulateProgress(const std::string& activityId, int index) const {
  int64_t sum = 0;
  for (int at = 0; at <= std::min(index, GetActivityStageCount(activityId) - 1); ++at)
    sum += Ask(activityId, int64_t{0}, &ActivityBase::GetProgress, at);
  return sum;
}
int64_t ActivityManager::GetActivityStageAccumulateGoalQuantity(const std::string& activityId, int index) const {
  int64_t sum = 0;
  for (int at = 0; at <= std::min(index, GetActivityStageCount(activityId) - 1); ++at)
    sum += Ask(activityId, int64_t{0}, &ActivityBase::GetGoalQuantity, at);
  return sum;
}

std::vector<Shared<const ActivityStageInfoData>> ActivityManager::GetAllCompletedStages(
    const std::string& activityId) const {
  std::vector<Shared<const ActivityStageInfoData>> rows;
  auto activity = GetActivity(activityId);
  if (!activity || activity->ActState() <= EActivityState::Notice) return rows;
  for (const auto& stage : activity->GetAllCompletedStages())
    if (auto row = ActivityUtil::GetConfigData(*stage)) rows.push_back(row);
  return rows;
}

void ActivityManager::SendReward(const std::string& activityId, int stageId, bool runPlay) {
  auto activity = GetActivity(activityId);
  if (!activity || !activity->Enabled()) return;
  auto stage = activity->GetStage(stageId);
  if (!stage || !stage->IsCompleted() || stage->IsRewarded()) return;

  auto row = ActivityUtil::GetConfigData(*stage);
  const std::string package = row ? row->RewardPackageId : "";
  const auto bonusId = TryParse<int>(package);
  // Check that the reward exists before the stage is marked as rewarded. Otherwise the reward would be lost.
  if (!bonusId && !Trim(package).empty()) {
    Log::Error("{} stage {} has no reward \"{}\"", activity->LOG_TAG(), stageId, package);
    return;
  }
  // Save the stage as rewarded before granting the reward. Other code is notified of the reward, and an error there
  // could prevent the save. Then the reward would be granted again. Both changes are written to disk in the same frame.
  stage->SetIsRewarded(true);
  activity->OnStageRewarded(*stage);
  activity->SaveActivityData();
  if (row && runPlay) RunSuccessPlay(activityId);
  if (bonusId) {
    const std::string reason = TriggerEventPattern::Instance()->ActivityReward(activityId, stageId);
    auto player = Tessel::Construct::UserInfoManager::Instance();
    // If the player has two devices, each of them grants this reward. So the saves of the devices may differ in this
    // reward. Such a difference alone must not make the player choose between the saves.
    SaveBase::GrantWithoutConflict([&] { player->ReceiveBonus(*bonusId, reason, true); });
    player->SaveData();
  }
}

void ActivityManager::RunSuccessPlay(const std::string& activityId) {
  if (!activityId.empty()) AddOnce(_successQueueToRun, activityId);  // one scene is enough for several stages
}

// ---- Data that an event stores for itself.

Shared<IActivityMiscData> ActivityManager::GetActivityMiscData(const std::string& activityId) const {
  auto activity = GetActivity(activityId);
  return activity ? activity->GetMiscData(false) : nullptr;
}
Shared<IActivityMiscData> ActivityManager::CreateActivityMiscData(const std::string& activityId) const {
  auto activity = GetActivity(activityId);
  return activity ? activity->CreateActivityMiscData() : nullptr;
}
void ActivityManager::SetActivityMiscData(const std::string& activityId, Link<const IActivityMiscData> data) {
  if (auto activity = GetActivity(activityId); activity && data) activity->SaveMiscData(data);
}
void ActivityManager::ResetActivityMiscData(const std::string& activityId) {
  if (auto data = GetActivityMiscData(activityId)) data->Reset();
}
Shared<IActivityPopGift> ActivityManager::GetActivityPopGift(const std::string& activityId) const {
  return GetActivityPopGift(GetActivityMiscData(activityId));
}
Shared<IActivityPopGift> ActivityManager::GetActivityPopGift(const Shared<IActivityMiscData>& data) const {
  return std::dynamic_pointer_cast<IActivityPopGift>(data);
}
