#include "home/progress/operations/QuestUtility.h"

#include "engine/files/text/Text.h"
#include "framework/MarlowEventManager.h"
#include "home/scene/ConstructDataManager.h"
#include "home/scene/regions/RegionManager.h"
#include "home/story/persons/PersonManager.h"
#include "home/story/plots/AutoPlotAIManager.h"

using MarlowFramework::MarlowEventManager;

namespace {

/// Returns null if the facility doesn't exist. Never creates it: a facility that a quest has removed would come back.
Ref<FacilityBase> Find(const std::string& facilityGUID) {
  return RegionManager::Instance()->FindFacilityByGUID(facilityGUID);
}

std::string TargetText(float x, float y) { return Format("{0},{1}", x, y); }

bool IsAtHome() { return Scenes::Active() == "ConstructGame" || Scenes::Active() == "ConstructEditor"; }

}  // namespace

void QuestUtility::RemoveFacility(const std::string& facilityGUID) {
  RegionManager::Instance()->RemoveFacility(facilityGUID);
}

void QuestUtility::SetFacilityVisible(const std::string& facilityGUID, bool isVisible) {
  if (!isVisible) return RemoveFacility(facilityGUID);
  if (auto facility = Find(facilityGUID)) facility->SetVisible(true);
}

void QuestUtility::SetFacilityTrash(const std::string& facilityGUID) {
  if (auto facility = Find(facilityGUID)) facility->SetAsTrash();
}

void QuestUtility::SetFacilityNew(const std::string& facilityGUID) {
  if (auto facility = Find(facilityGUID)) facility->SetAsNew();
}

void QuestUtility::SetFacilitySpineAnimation(const std::string& facilityGUID, const std::string& animationName,
                                             FacilityBase::ELoopOption loopOption, const std::string& skin) {
  if (auto facility = Find(facilityGUID)) facility->PlayAnimation(animationName, true, loopOption, skin);
}

void QuestUtility::AddFacilityInteractScreenplay(const std::string& facilityID, const std::string& screenplayName,
                                                 InteractScreenplay::TriggerState triggerState) {
  ConstructDataManager::Instance()
      ->GetFacilityGameplayData(facilityID)
      ->AddInteractScreenplay(screenplayName, triggerState, true);
}

void QuestUtility::RemoveFacilityInteractScreenplay(const std::string& facilityID, const std::string& screenplayName) {
  ConstructDataManager::Instance()->GetFacilityGameplayData(facilityID)->RemoveInteractScreenplay(screenplayName);
}

void QuestUtility::SetRegionColor(const std::string& regionGUID, float colorMulti) {
  Ref<Region> region = RegionManager::Instance()->FindRegionByGUID(regionGUID);
  if (!region) return;
  region->ColorMultiIntensity = colorMulti;
  region->RefreshFacilityColor();
}

void QuestUtility::UnlockRegion(const std::string& regionGUID) { RegionManager::Instance()->UnlockRegion(regionGUID); }

void QuestUtility::AddAutoPlot(const std::string& regionGUID, const std::string& screenplayName, uint32_t probability,
                               int plotLine, uint32_t playTimes) {
  auto plot = std::make_shared<AutoPlotAIManager::PlotInfo>();
  plot->name = screenplayName;
  plot->plotLine = static_cast<EAutoPlotLine>(plotLine);
  plot->regionGUID = regionGUID;
  plot->probability = probability;
  plot->playTimes = playTimes;
  AutoPlotAIManager::Instance()->AddPlotInfo(plot);
}

void QuestUtility::RemoveAutoPlot(const std::string& screenplayName) {
  AutoPlotAIManager::Instance()->RemovePlotInfoByName(screenplayName);
}

void QuestUtility::SetPersonBornPos(const std::string& personId, const std::string& target) {
  PersonManager::Instance()->SetPersonBornPos(personId, target);
}

void QuestUtility::SetPersonBornPos(const std::string& personId, float x, float y) {
  SetPersonBornPos(personId, TargetText(x, y));
}

void QuestUtility::SetPersonResident(const std::string& personId, const std::vector<float>& points) {
  std::vector<std::string> targets;
  for (size_t at = 0; at + 1 < points.size(); at += 2) targets.push_back(TargetText(points[at], points[at + 1]));
  PersonManager::Instance()->SetPersonResident(personId, targets);
}

void QuestUtility::RemovePersonResident(const std::string& personId, float x, float y) {
  PersonManager::Instance()->RemovePersonResident(personId, TargetText(x, y));
}

void QuestUtility::NightOpenSetting(NightControl::ENightDepth depth, float factor) {
  if (!IsAtHome()) return NightControl::OpenNightStatic(depth, 0, factor);
  NightControl::NightOpenEvent night;
  night.depth = depth;
  night.duration = 0;
  night.factor = factor;
  MarlowEventManager::instance()->Raise(night);
}

void QuestUtility::NightCloseSetting() {
  if (!IsAtHome()) return NightControl::CloseNightStatic(0);
  NightControl::NightCloseEvent morning;
  morning.duration = 0;
  MarlowEventManager::instance()->Raise(morning);
}

void QuestUtility::NightLampSwitch(const std::string& facilityGUID, bool isOn) {
  if (auto facility = Find(facilityGUID)) facility->SwitchLamp(isOn);
}

void QuestUtility::NightLampClear() { NightControl::ClearAllLampStatic(); }
