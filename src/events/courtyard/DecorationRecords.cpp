#include "events/courtyard/DecorationRecords.h"

#include "config/sheets/home/RepairGroupInfoSheet.h"
#include "home/scene/ConstructDataManager.h"

namespace {

FacilityRepairInfoHolder& Records() { return ConstructDataManager::Instance()->RepairDataHolder(); }

}  // namespace

bool DecorationRecords::Has(const RepairGroupInfoData& group) {
  return std::ranges::all_of(group.RepairIds, [&](const std::string& repairId) {
    const Ref<RepairData> record = Records().GetRepairData(repairId, false);
    return record && record->IsPaid(group.DecStyle);
  });
}

OrderedSet<std::string> DecorationRecords::OwnedOf(const Groups& groups) {
  OrderedSet<std::string> owned;
  for (const auto& group : groups)
    if (Has(*group)) owned.Add(group->GroupId);
  return owned;
}

void DecorationRecords::Grant(const Groups& groups) {
  for (const auto& group : groups)
    for (const std::string& repairId : group->RepairIds)
      if (const auto record = Records().GetRepairData(repairId, true)) record->SetAsPaid(group->DecStyle);
  Records().SaveAll(true);
}

void DecorationRecords::Revoke(const Groups& groups) {
  for (const auto& group : groups)
    for (const std::string& repairId : group->RepairIds)
      if (const auto record = Records().GetRepairData(repairId, false)) record->SetAsUnpaid(group->DecStyle);
  Records().SaveAll(true);
}
