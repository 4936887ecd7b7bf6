#include "home/scene/FacilityGameplayData.h"

void FacilityGameplayData::AddInteractScreenplay(const std::string& name, InteractScreenplay::TriggerState state,
                                                 bool isTemp) {
  if (std::ranges::count(InteractScreenplayList, name, &InteractScreenplay::ScreenplayName) == 0)
    InteractScreenplayList.push_back({name, state, isTemp});
}

void FacilityGameplayData::RemoveInteractScreenplay(const std::string& name) {
  auto found = std::ranges::find(InteractScreenplayList, name, &InteractScreenplay::ScreenplayName);
  if (found != InteractScreenplayList.end()) InteractScreenplayList.erase(found);
}
