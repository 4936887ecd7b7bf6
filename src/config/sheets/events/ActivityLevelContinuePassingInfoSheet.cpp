/*
 * Looks up the winning-streak stages of one live event by its id.
 */
#include "config/sheets/events/ActivityLevelContinuePassingInfoSheet.h"

RowGroup<ActivityLevelContinuePassingInfoData>
ActivityLevelContinuePassingInfoSheet::GetActivityLevelContinuePassingInfoDataList(
    const std::string& ActivityId) const {
  return Find(ActivityId);
}
