/*
 * Finds floors by index or by group. Init sorts the rows and fills the group table, so it must run
 * before groups can be found.
 */
#include "config/sheets/events/PocketLayerInfoSheet.h"

void PocketLayerInfoSheet::Init() {
  std::ranges::stable_sort(DataArray, {}, [](const auto& row) { return row->LayerIndex; });
  // Without this, a second Init would add the floors to the old groups again.
  _groups.Clear();
  // Runs after the sort, so that each group receives its floors from bottom to top.
  for (const auto& row : DataArray) Put(row, _groups[row->GroupId]);
}

Shared<const PocketLayerInfoData> PocketLayerInfoSheet::GetPocketLayerInfoData(int LayerIndex) const {
  return Find(LayerIndex);
}

RowGroup<PocketLayerInfoData> PocketLayerInfoSheet::GetGroupLayersByGroupId(int groupId) const {
  const auto* found = _groups.Find(groupId);
  return found ? *found : nullptr;
}
