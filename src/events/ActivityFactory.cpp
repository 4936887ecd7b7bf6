#include "events/ActivityFactory.h"

#include "Activity.pb.h"
#include "engine/core/types/MakeByName.h"
#include "events/ActivityManager.h"
#include "events/seaside/SublineConstructTheme.h"

namespace {

constexpr std::string_view Asleep = "";

struct {
  std::string_view id, className;
} constexpr ById[] = {
    {"Act_Double_Construct", "ConstructDoubleActivity"},
    {"Act_Safebox", "SafeboxActivity"},
    {"Act_HawaiiTrip", "HawaiiTripManager"},
    {"Act_FlowerDecoration", "FlowerActivity"},
    {"Act_InfiniteLevel", "InfiniteLevelActivity"},
    {"Act_RocketLeague", "LeagueManager"},
    {"Act_MainThread", "LanternActivity"},
    {"Act_Shuriken", Asleep},
    {"Act_PocketBuilding", Asleep},
};

std::string_view ClassOf(const std::string& activityId) {
  for (const auto& [id, className] : ById)
    if (id == activityId) return className;
  if (ActivityFactory::IsActGift(activityId)) return "GiftActivity";
  if (ActivityFactory::IsActConstruct(activityId)) return "ConstructConfigurableActivity";
  if (ActivityFactory::IsActSublineConstruct(activityId)) return "SublineConstructAct";
  return "";
}

}  // namespace

Shared<ActivityBase> ActivityFactory::CreateActivity(const std::string& activityId,
                                                     Shared<const Protocol::ActivityData> data, bool needInit) {
  auto activity = MakeByName<ActivityBase>(ClassOf(activityId));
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
