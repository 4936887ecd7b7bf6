#include "home/scene/facilities/kinds/FacilityColorfulLight.h"

#include "content/scripts/LuaManager.h"
#include "events/ActivityManager.h"
#include "framework/MarlowEventManager.h"
#include "home/scene/regions/RegionManager.h"
#include "services/reports/Trackers.h"

using MarlowFramework::MarlowEventManager;
using Click = FacilityBase::EventFacilityClickEvent;

void FacilityColorfulLight::OnWake() {
  // The facility may still be shown for an event that has ended. Hide it until an event shows it again.
  if (Ref<FacilityBase> facility = RegionManager::Instance()->FindFacilityByGUID(facilityId, true)) {
    facility->SetVisible(false);
    facility->SwitchLamp(false);
    facility->SetAsTrash();
  }
  MarlowEventManager::Listen(this, &FacilityColorfulLight::OnFacilityClick);
}

void FacilityColorfulLight::OnFacilityClick(const FacilityBase::EventFacilityClickEvent& e) {
  // Check that the lantern event is open, because another live event may use the same facility.
  if (e.FacilityId != facilityId || !ActivityManager::Instance()->IsActivityOpened(ActivityManager::LANTERN)) return;
  Tessel::Lua::LuaManager::OpenLuaPanel("PanelMainLineActivity");
  Trackers::ClickInteractionIcon(AnalysisConstant::EInteractionIcon::ColorfulNight);
}
