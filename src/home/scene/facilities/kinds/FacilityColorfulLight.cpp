#include "home/scene/facilities/kinds/FacilityColorfulLight.h"

#include "content/scripts/LuaManager.h"
#include "framework/MarlowEventManager.h"
#include "home/scene/regions/RegionManager.h"
#include "services/reports/Trackers.h"

using MarlowFramework::MarlowEventManager;
using Click = FacilityBase::EventFacilityClickEvent;

void FacilityColorfulLight::OnWake() {
  if (Ref<FacilityBase> facility = RegionManager::Instance()->EnsureFacilityPrepared(facilityId))
    facility->SetVisible(false);
  MarlowEventManager::Listen(this, &FacilityColorfulLight::OnFacilityClick);
}

void FacilityColorfulLight::OnFacilityClick(const FacilityBase::EventFacilityClickEvent& e) {
  if (e.FacilityId != facilityId) return;
  Tessel::Lua::LuaManager::OpenLuaPanel("PanelMainLineActivity");
  Trackers::ClickInteractionIcon(AnalysisConstant::EInteractionIcon::ColorfulNight);
}
