/*
 * Finds the periods of a live event that runs without the server. The second getter builds on the
 * first and also orders the periods.
 */
#include "config/sheets/events/ActivityForceLocalInfoSheet.h"

RowGroup<ActivityForceLocalInfoData> ActivityForceLocalInfoSheet::GetActivityForceLocalInfoDataList(
    const std::string& ActivityId) const {
  return Find(ActivityId);
}

RowGroup<ActivityForceLocalInfoData> ActivityForceLocalInfoSheet::GetSortedActivityForceLocalInfoDataList(
    const std::string& activityId) const {
  auto runs = GetActivityForceLocalInfoDataList(activityId);
  // An event without periods gives null, which must not be dereferenced for the sort.
  if (runs) SortStable(*runs, [](const auto& a, const auto& b) { return a->Sn < b->Sn; });
  return runs;
}
