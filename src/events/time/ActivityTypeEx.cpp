#include "events/time/ActivityTypeEx.h"

#include "events/ActivityManager.h"
#include "events/time/ActTypeEmpty.h"
#include "events/time/ActTypeForceLocal.h"
#include "events/time/ActTypeNetNeed.h"
#include "events/time/ActTypeNormalLocal.h"

namespace GameActivity {

Ref<ActivityBase> ActivityTypeEx::GetActivity(const IActivityType& type) {
  return ActivityManager::Instance()->GetActivity(type.GetActivityId());
}

Shared<IActivityType> ActivityTypeEx::InitItWithAudio(Shared<IActivityType> type) {
  type->InitWithAudio();
  return type;
}

int ActivityTypeEx::GetTimeNow() { return ActivityManager::Instance()->TimeNow(); }

int ActivityTypeEx::ToProtoSaveFlag(Link<const IActivityType> type) {
  if (dynamic_cast<const ActTypeForceLocal*>(type.Get())) return 3;
  if (dynamic_cast<const ActTypeNetNeed*>(type.Get())) return 2;
  if (dynamic_cast<const ActTypeNormalLocal*>(type.Get())) return 1;
  return 4;
}

Shared<IActivityType> ActivityTypeEx::FromProtoDataFlag(const std::string& activityId, int dataLastActType) {
  switch (dataLastActType) {
    case 1:
      return std::make_shared<ActTypeNormalLocal>(activityId);
    case 2:
      return std::make_shared<ActTypeNetNeed>(activityId);
    case 3:
      return std::make_shared<ActTypeForceLocal>(activityId);
    case 4:
      return ActTypeEmpty::ShareOne();
    default:
      return nullptr;
  }
}

}  // namespace GameActivity
