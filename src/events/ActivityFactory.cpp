#include "events/ActivityFactory.h"

#include "Activity.pb.h"
#include "engine/core/types/MakeByName.h"
#include "events/ActivityManager.h"
#include "events/EventKinds.h"
#include "events/seaside/SublineConstructTheme.h"

Shared<ActivityBase> ActivityFactory::CreateActivity(const std::string& activityId,
                                                     Shared<const Protocol::ActivityData> data, bool needInit) {
  auto activity = MakeByName<ActivityBase>(KindOf(activityId).className);
  if (!activity) return nullptr;
  activity->ActivityId = activityId;
  if (needInit)
    activity->Init(std::move(data));
  else
    activity->SetEnabled(false);
  return activity;
}

bool ActivityFactory::IsActGift(const std::string& activityId) {
  return activityId.starts_with(ActivityManager::GIFT_ACT_START_PREFIX);
}

bool ActivityFactory::IsActConstruct(const std::string& activityId) {
  return activityId.starts_with(ActivityManager::CONSTRUCT_ACT_START_PREFIX);
}

bool ActivityFactory::IsActSublineConstruct(const std::string& activityId) {
  return activityId.starts_with(ActivityManager::SUBLINE_CONSTRUCT_ACT_START_PREFIX) &&
         SublineConstructTheme::CanEnableAct(activityId);
}
