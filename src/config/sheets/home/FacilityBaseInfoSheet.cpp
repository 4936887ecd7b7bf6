/*
 * Turns the parent links between facilities into child lists, and looks up facilities by id.
 */
#include "config/sheets/home/FacilityBaseInfoSheet.h"

void FacilityBaseInfoSheet::Init() {
  // All links are collected before any row is changed, because a child's row can come before or
  // after its parent's.
  Table<std::string, std::vector<std::string>> children;
  for (const auto& row : DataArray)
    if (!row->ParentFacility.empty()) children[row->ParentFacility].push_back(row->FacilityId);
  for (const auto& row : DataArray)
    if (const auto* found = children.Find(row->FacilityId)) MutableRow(row).ChildFacilities = *found;
}

Shared<const FacilityBaseInfoData> FacilityBaseInfoSheet::GetFacilityBaseInfoData(const std::string& FacilityId) const {
  return Find(FacilityId);
}
