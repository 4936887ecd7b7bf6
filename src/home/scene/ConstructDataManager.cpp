#include "home/scene/ConstructDataManager.h"

#include "config/ConfManager.h"
#include "config/sheets/home/FacilityBaseInfoSheet.h"
#include "engine/files/text/Text.h"
#include "home/scene/regions/RegionManager.h"

namespace {

Ref<FacilityBase> FacilityOf(const std::string& id, bool createIfNotExist) {
  Ref<RegionManager> regions = RegionManager::Instance();
  return createIfNotExist ? regions->EnsureFacilityPrepared(id) : regions->FindFacilityByGUID(id);
}

}  // namespace

void ConstructDataManager::Reset() { _facilityGameplayData.Clear(); }

void ConstructDataManager::InitUserData() { _repairDataHolder.Load(); }

void ConstructDataManager::InitFacilityData() {
  const Shared<const FacilityBaseInfoSheet> sheet = ConfManager::Instance()->LoadFacilityBaseInfoSheet();
  for (const auto& row : sheet->DataArray) {
    std::vector<std::string>& ids = _repairIDToFacilityIDs[row->RepairId];
    if (std::ranges::count(ids, row->FacilityId) == 0) ids.push_back(row->FacilityId);

    FacilityGameplayData& data = *GetFacilityGameplayData(row->FacilityId);
    data.RepairID = row->RepairId;
    data.ClickPopType = GetPopType(row->ClickPopType);
    data.CanChosenPop = row->CanChoosenPop;
    data.CanExtraStyleAnimate = row->CanExtraStyleAnimate;
    data.ParentFacility = row->ParentFacility;
    data.ChildFacilities = row->ChildFacilities;
    if (auto repair = _repairDataHolder.GetRepairData(row->RepairId, false)) {
      data.IsInitedFromData = true;
      data.IsVisible = !repair->IsNull();
      data.SpriteSelect = repair->StyleToShow();
    }
  }
}

Shared<FacilityGameplayData> ConstructDataManager::GetFacilityGameplayData(const std::string& facilityID) {
  Shared<FacilityGameplayData>& data = _facilityGameplayData[facilityID];
  if (!data) data = std::make_shared<FacilityGameplayData>();
  return data;
}

FacilityBase::EClickPopType ConstructDataManager::GetPopType(const std::string& text) {
  using enum FacilityBase::EClickPopType;
  const std::string lower = ToLower(text);
  return lower == "duang" ? Duang : lower == "sequence" ? Sequence : None;
}

std::vector<Ref<FacilityBase>> ConstructDataManager::GetFacilitiesByRepairID(const std::string& currentFacId,
                                                                             const std::string& repairId,
                                                                             bool createIfNotExist) {
  std::vector<Ref<FacilityBase>> facilities;
  if (!_repairIDToFacilityIDs.Has(repairId)) return facilities;
  for (const std::string& id : _repairIDToFacilityIDs.Get(repairId))
    if (Ref<FacilityBase> facility = FacilityOf(id, createIfNotExist)) facilities.push_back(facility);
  if (auto children = GetActiveChildFacilities(currentFacId, createIfNotExist))
    facilities.insert(facilities.end(), children->begin(), children->end());
  return facilities;
}

std::optional<std::vector<Ref<FacilityBase>>> ConstructDataManager::GetActiveChildFacilities(const std::string& facId,
                                                                                             bool createIfNotExist) {
  std::vector<Ref<FacilityBase>> children;
  const Shared<FacilityGameplayData> data = GetFacilityGameplayData(facId);
  for (const std::string& id : data->ChildFacilities)
    if (Ref<FacilityBase> child = FacilityOf(id, createIfNotExist); child && !child->IsTrash())
      children.push_back(child);
  if (children.empty()) return {};
  return children;
}
