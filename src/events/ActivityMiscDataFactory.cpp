#include "events/ActivityMiscDataFactory.h"

#include "engine/core/types/MakeByName.h"
#include "engine/files/text/Json.h"
#include "events/ActivityFactory.h"
#include "events/ActivityManager.h"
#include "events/ActivityMiscData.h"
#include "events/EventKinds.h"

namespace {

Shared<IActivityMiscData> FromFields(std::string_view className, const Json& fields) {
  auto data = fields.IsNull() ? nullptr : MakeByName<IActivityMiscData>(className);
  if (!data) return nullptr;
  const IActivityMiscData& made = *data;
  JsonReader().Read(fields, Types::Get(typeid(made)), dynamic_cast<void*>(data.get()));
  return data;
}

/// Returns null if the JSON can't be read. Panels call this every second, so the error is logged only once for each
/// event.
Shared<IActivityMiscData> Read(const std::string& activityId, const std::string& miscData) {
  static OrderedSet<std::string> told;
  try {
    return FromFields(KindOf(activityId).recordClass, Json::Parse(miscData));
  } catch (const JsonError& error) {
    if (told.Add(activityId)) Log::Error("the saved data of {} cannot be read: {}", activityId, error.what());
    return nullptr;
  }
}

}  // namespace

Shared<IActivityMiscData> ActivityMiscDataFactory::GetActivityMiscData(const std::string& activityId,
                                                                       const std::string& miscData, bool newWhenNull) {
  if (miscData.empty()) return nullptr;
  auto data = Read(activityId, miscData);
  return data || !newWhenNull ? data : CreateActivityMiscData(activityId);
}

bool ActivityMiscDataFactory::HasDataClass(const std::string& activityId) {
  return !KindOf(activityId).recordClass.empty();
}

std::string ActivityMiscDataFactory::ToText(const IActivityMiscData& data) {
  return ToJson(Types::Get(typeid(data)), dynamic_cast<const void*>(&data)).Write();
}

Shared<IActivityMiscData> ActivityMiscDataFactory::CreateActivityMiscData(const std::string& activityId) {
  if (activityId == ActivityManager::INFINITE_LEVEL)
    return MakeByName<IActivityMiscData>(KindOf(activityId).recordClass);
  if (!ActivityFactory::IsActGift(activityId)) return nullptr;
  return FromFields(KindOf(activityId).recordClass, Json().Set("ActivityID", activityId).Set("ShowGiftCount", 2));
}
