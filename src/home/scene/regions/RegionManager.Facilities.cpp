#include "home/scene/regions/RegionManager.h"

#include "framework/timers/EnumerableFrameActionEx.h"
#include "home/progress/QuestManager.h"
#include "home/progress/operations/QuestOperationInfoSheet.h"
#include "home/scene/ConstructDataManager.h"
#include "home/scene/facilities/ClickPopTween.h"
#include "home/scene/facilities/kinds/SubAtlasFacilityItem.h"

namespace {

constexpr std::string_view checkMethods[] = {"SetFacilityVisible", "SetFacilityTrash", "SetFacilityNew",
                                             "SetFacilitySpineAnimation", "NightLampSwitch"};

bool NeedsItsFacility(const QuestOperationInfoData& operation) {
  if (std::ranges::count(checkMethods, operation.MethodName) == 0 || operation.PStrings.empty()) return false;
  if (operation.MethodName != "SetFacilityVisible") return true;
  return operation.PBools && !operation.PBools->empty() && operation.PBools->front();
}

void InitFacility(Ref<FacilityBase> facility) {
  if (!facility) return;
  facility->Init();
  facility->ApplyStyleFromRecord();
}

}  // namespace

// ---- Creating facilities.

void RegionManager::InitFacilities() {
  ConstructDataManager::Instance()->InitFacilityData();
  for (const auto& operation : QuestManager::Instance()->InitialOperationDatas) CreateFacilityIfNeeded(*operation);
  for (const Ref<Region>& region : RegionList) {
    std::ranges::for_each(std::vector(region->FacilityList), InitFacility);
    region->EnableSpecialControls();
  }
  _hasEnterConstruct = false;
}

Routine RegionManager::StepInitFacilities() {
  Ref<RegionManager> self = this;  // a checked reference: the routine runs on another object, so it may outlive `this`
  ConstructDataManager::Instance()->InitFacilityData();
  co_await NextFrame();
  auto generate = [self](const auto& operation) { self->CreateFacilityIfNeeded(*operation); };
  co_await EnumerableFrameActionEx::EnumerableFrameActionCo(QuestManager::Instance()->InitialOperationDatas, generate,
                                                            {});
  co_await NextFrame();
  const std::vector<Ref<Region>> regions = self->RegionList;
  for (const Ref<Region>& region : regions) {
    co_await EnumerableFrameActionEx::EnumerableFrameActionCo(region->FacilityList, InitFacility, {});
    region->EnableSpecialControls();
  }
  self->_hasEnterConstruct = false;
  co_await NextFrame();
}

void RegionManager::CreateFacilityIfNeeded(const QuestOperationInfoData& operation) {
  if (!NeedsItsFacility(operation)) return;
  std::string facilityGUID;
  if (Ref<Region> region = RegionOf(operation.PStrings.front(), facilityGUID)) region->FindFacility(facilityGUID);
}

Ref<FacilityBase> RegionManager::EnsureFacilityPrepared(const std::string& fullGUID) {
  if (Ref<FacilityBase> known = FindFacilityByGUID(fullGUID)) return known;
  std::string facilityGUID;
  Ref<Region> region = RegionOf(fullGUID, facilityGUID);
  Ref<FacilityBase> facility = region ? region->FindFacility(facilityGUID) : nullptr;
  if (!facility) return {};
  facility->Init();
  _hasEnterConstruct = false;  // so that OnFrame() starts the sound of the new facility
  return facility;
}

void RegionManager::DoWhileEnterConstruct() {
  _hasEnterConstruct = true;
  for (const Ref<FacilityBase>& facility : AllFacilities()) facility->InitWhenEnterConstruct();
}

void RegionManager::RemoveFacility(const std::string& fullGUID) {
  std::string facilityGUID;
  if (Ref<Region> region = RegionOf(fullGUID, facilityGUID)) region->RemoveFacility(facilityGUID);
}

// ---- Finding facilities.

std::optional<std::string> RegionManager::GetRegionGUIDFromFacilityFullGUID(const std::string& facilityFullGUID,
                                                                            std::optional<std::string>& facilityGUID) {
  facilityGUID.reset();
  const size_t colon = facilityFullGUID.find(':', 1);
  if (colon == std::string::npos || colon + 1 == facilityFullGUID.size()) return {};
  facilityGUID = facilityFullGUID.substr(colon + 1);
  return facilityFullGUID.substr(0, colon);
}

Ref<Region> RegionManager::RegionOf(const std::string& fullGUID, std::string& facilityGUID) const {
  std::optional<std::string> ownGUID;
  const std::optional<std::string> regionGUID = GetRegionGUIDFromFacilityFullGUID(fullGUID, ownGUID);
  facilityGUID = ownGUID.value_or("");
  return regionGUID ? FindRegionByGUID(*regionGUID) : nullptr;
}

Ref<FacilityBase> RegionManager::FindFacilityByGUID(const std::string& fullGUID, bool disableLog) const {
  std::string facilityGUID;
  Ref<Region> region = RegionOf(fullGUID, facilityGUID);
  return region ? region->FindFacilityByGUID(facilityGUID, disableLog) : nullptr;
}

Ref<FacilityBase> RegionManager::FindFacilityByGUID(const std::string& regionGUID, const std::string& facilityGUID,
                                                    bool disableLog) const {
  Ref<Region> region = FindRegionByGUID(regionGUID);
  return region ? region->FindFacilityByGUID(facilityGUID, disableLog) : nullptr;
}

std::vector<Ref<FacilityBase>> RegionManager::AllFacilities() const {
  std::vector<Ref<FacilityBase>> all;
  for (const Ref<Region>& region : RegionList)
    if (region) all.insert(all.end(), region->FacilityList.begin(), region->FacilityList.end());
  std::erase(all, nullptr);
  return all;
}

// ---- Items of facilities.

void RegionManager::InitFacilityList() {
  _guidToSubFacilityItems.Clear();
  for (const Ref<FacilityBase>& facility : AllFacilities())
    if (Ref<IParentFacilityItem> parent = facility.As<IParentFacilityItem>())
      for (const Ref<IFacilityItem>& item : parent->GetChildFacilityItems())
        _guidToSubFacilityItems.Set(item->FacilityFullGUID(), item);
}

void RegionManager::RefreshGUIDToSubFacilityItems(const std::vector<Ref<IFacilityItem>>& subItems, bool remove) {
  for (const Ref<IFacilityItem>& item : subItems) {
    if (!item.As<SubAtlasFacilityItem>()) continue;
    if (remove)
      _guidToSubFacilityItems.Remove(item->FacilityFullGUID());
    else
      _guidToSubFacilityItems.Set(item->FacilityFullGUID(), item);
  }
}

bool RegionManager::IsSubFacilityItem(const std::string& fullGUID) const {
  return _guidToSubFacilityItems.Has(fullGUID);
}

Ref<IFacilityItem> RegionManager::FindFacilityItem(const std::string& fullGUID) const {
  if (IsSubFacilityItem(fullGUID)) return _guidToSubFacilityItems.Get(fullGUID);
  return FindFacilityByGUID(fullGUID);
}

// ---- Pops: facilities bounce when they are tapped or chosen.

void RegionManager::DoClickPop(Ref<FacilityBase> facility) { PlayBounce(facility, TweenClickPopTemplate); }

void RegionManager::DoChosenPop(Ref<FacilityBase> facility) { PlayBounce(facility, TweenChosenPopTemplate); }

void RegionManager::PlayBounce(Ref<FacilityBase> facility, Ref<SceneObject> popTemplate) {
  if (!popTemplate || facility->IsInConstructFx()) return;  // a bounce would interrupt the repair animation
  Shared<ClickPopTween> idle;
  for (const Shared<ClickPopTween>& pop : _bounces) {
    if (pop->Template != popTemplate) continue;
    if (pop->FacilityInUse() == facility) return pop->RePop();
    if (!idle && pop->IsIdle()) idle = pop;
  }
  if (!idle) idle = _bounces.emplace_back(std::make_shared<ClickPopTween>(popTemplate));
  idle->DoTween(facility);
}

void RegionManager::FinishClickPops() {
  for (const Shared<ClickPopTween>& pop : _bounces) pop->OnClickPopFinish();
}
