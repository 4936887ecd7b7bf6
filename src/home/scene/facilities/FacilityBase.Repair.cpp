#include "home/scene/facilities/FacilityBase.h"

#include "config/ConfManager.h"
#include "config/sheets/home/FacilityBaseInfoSheet.h"
#include "engine/world/TouchCamera.h"
#include "home/progress/RepairManager.h"
#include "home/scene/ConstructDataManager.h"
#include "home/scene/ConstructManager.h"
#include "home/scene/CurveManager.h"
#include "home/scene/regions/Region.h"
#include "player/OldSaveDataParser.h"

namespace {

FacilityRepairInfoHolder& RepairRecords() { return ConstructDataManager::Instance()->RepairDataHolder(); }

}  // namespace

// ---- Repair data.

const std::string& FacilityBase::RepairID() const { return gameplayData->RepairID; }

bool FacilityBase::IsInUnlockedRegion() const { return parentRegion && parentRegion->IsUnlocked(); }

bool FacilityBase::IsRepairable() const { return !isFixed && !RepairID().empty() && IsInUnlockedRegion(); }

bool FacilityBase::OffersStyles() const {
  if (IsTrash() || RepairID().empty()) return false;
  auto choice = RepairRecords().GetSelectableDecStyles(RepairID());
  return choice && choice->DecDataList.size() > 1;
}

void FacilityBase::CheckRepairData() {
  if (IsRepairable()) OldSaveDataParser::CheckRepairData(RepairID());
}

void FacilityBase::BuyFacility(const std::string& selected) {
  auto record = RepairRecords().GetRepairData(RepairID(), true);
  if (!record) return;
  record->SetLastSelect(selected);
  record->SetAsPaid(selected);
}

void FacilityBase::AutoSelectParentIndex() {
  if (gameplayData->ParentFacility.empty()) return;
  auto parent =
      ConfManager::Instance()->LoadFacilityBaseInfoSheet()->GetFacilityBaseInfoData(gameplayData->ParentFacility);
  Ref<RepairData> record = parent ? RepairRecords().GetRepairData(parent->RepairId, false) : nullptr;
  if (!record) return;
  SetDrawIndex(record->StyleToShow());
  InheritParentRepairData(record);
}

void FacilityBase::InheritParentRepairData(Ref<RepairData> parentRepairData) {
  Ref<RepairData> record = RepairRecords().GetRepairData(RepairID(), true);
  if (!record || record == parentRepairData) return;
  record->BuyFlag = parentRepairData->BuyFlag;
  record->AddRangeDecStyleUnique(parentRepairData->DecStyles);
  record->LastIndex = parentRepairData->LastIndex;
  record->SetLastSelect(parentRepairData->LastSelect());
}

// ---- Choosing a style.

void FacilityBase::TriggerRepairSelect(const std::string& screenplayName) {
  CheckRepairData();
  TriggerRepairSelect(screenplayName, {}, {});
}

void FacilityBase::TriggerRepairSelect(const std::string& screenplayName,
                                       const std::vector<Ref<FacilityBase>>& extraFacilityList,
                                       Callback<void(bool)> onRepairComplete) {
  if (!IsRepairable()) return ShowWarning("warning_facility_cant_change");
  RemoveManualConstructFx();
  OrderedSet<Ref<FacilityBase>> offered;
  OrderedSet<std::string> repairIdUsed;
  auto offerRepair = [&](const std::string& repairId, bool createIfNotExist) {
    if (!repairIdUsed.Add(repairId)) return;
    for (const Ref<FacilityBase>& facility :
         ConstructDataManager::Instance()->GetFacilitiesByRepairID(FacilityFullGUID(), repairId, createIfNotExist))
      offered.Add(facility);
  };
  offerRepair(RepairID(), !screenplayName.empty());
  for (const Ref<FacilityBase>& extra : extraFacilityList) {
    if (extra && extra->IsRepairable())
      offerRepair(extra->RepairID(), false);
    else if (extra)
      offered.Add(extra);
  }
  RepairManager::Instance()->ShowRepair(offered.Items(), RepairID(), screenplayName, std::move(onRepairComplete));
}

void FacilityBase::ShowWarning(const std::string& textId) {
  Ref<ConstructManager> home = ConstructManager::Instance();
  home->PanelConstructShowWarning(textId, home->ScreenToWorld(TouchCamera::ScreenPositionOfFingerOn(Object())));
}

// ---- Blinking while the player chooses a style.

void FacilityBase::StartChooseBlink() {
  blinkTime = 0;
  RemoveManualConstructFx();
  if (!std::exchange(isChooseBlink, true)) Enable();
}

void FacilityBase::StepChooseBlink() {
  if (!isChooseBlink) return;
  const Curve& curve = CurveManager::Instance()->FacilityBlinkCurve;
  colorAddIntensity = curve.At(blinkTime);
  blinkTime += Clock::Delta();
  if (blinkTime >= curve.Length()) blinkTime -= curve.Length();
}

void FacilityBase::StopChooseBlink() {
  if (!std::exchange(isChooseBlink, false)) return;
  colorAddIntensity = 0;
  Disable();
  RefreshColor();
}
