#include "home/scene/facilities/kinds/FacilityColorfulLight.h"

#include "content/scripts/LuaManager.h"
#include "framework/MarlowEventManager.h"
#include "home/scene/regions/RegionManager.h"
#include "services/reports/AppsFlyerTrackerManager.h"
#include "services/reports/UPTraceAnalysisManager.h"

using MarlowFramework::MarlowEventManager;
using Click = FacilityBase::EventFacilityClickEvent;

void FacilityColorfulLight::OnWake() {
  if (Ref<FacilityBase> facility = RegionManager::Instance()->EnsureFacilityPrepared(facilityId))
    facility->SetVisible(false);
  MarlowEventManager::instance()->AddListener<Click>({this, &FacilityColorfulLight::OnFacilityClick});
}

void FacilityColorfulLight::OnDestroyed() {
  MarlowEventManager::instance()->RemoveListener<Click>({this, &FacilityColorfulLight::OnFacilityClick});
}

void FacilityColorfulLight::OnFacilityClick(const FacilityBase::EventFacilityClickEvent& e) {
  if (e.FacilityId != facilityId) return;
  Tessel::Lua::LuaManager::OpenLuaPanel("PanelMainLineActivity");
  AppsFlyerTrackerManager::TrackAFClickInteractionIcon(AnalysisConstant::EInteractionIcon::ColorfulNight);
  UPTraceAnalysisManager::TrackClickInteractionIcon(AnalysisConstant::EInteractionIcon::ColorfulNight);
}
