/*
 * Looks up the stages of one live event by its id.
 */
#include "config/sheets/events/ActivityStageInfoSheet.h"

RowGroup<ActivityStageInfoData> ActivityStageInfoSheet::GetActivityStageInfoDataList(
    const std::string& ActivityId) const {
  return Find(ActivityId);
}
