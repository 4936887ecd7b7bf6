#include "events/trip/HawaiiTripSaveData.h"

#include "events/ActivityManager.h"
#include "events/ActivityMiscDataFactory.h"

std::string HawaiiTripSavedHelper::SetData(const HawaiiTripSaveData& data) {
  return ActivityMiscDataFactory::ToText(data);
}

Shared<HawaiiTripSaveData> HawaiiTripSavedHelper::GetData(const std::string& text) {
  return std::dynamic_pointer_cast<HawaiiTripSaveData>(
      ActivityMiscDataFactory::GetActivityMiscData(ActivityManager::HAWAIITRIP, text, false));
}
