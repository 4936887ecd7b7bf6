/*
 * Collects the distinct styles of the repair groups in table order and looks up groups by id.
 */
#include "config/sheets/home/RepairGroupInfoSheet.h"

void RepairGroupInfoSheet::Init() {
  // The search for an existing entry also keeps a repeated Init() from adding the same styles
  // again.
  for (const auto& row : DataArray)
    if (!row->DecStyle.empty() && std::ranges::count(SelectableSpecialDecStyles, row->DecStyle) == 0)
      SelectableSpecialDecStyles.push_back(row->DecStyle);
}

Shared<const RepairGroupInfoData> RepairGroupInfoSheet::GetRepairGroupInfoData(const std::string& GroupId) const {
  return Find(GroupId);
}

const std::vector<std::string>& RepairGroupInfoSheet::GetSpecialDecStyles() const { return SelectableSpecialDecStyles; }
