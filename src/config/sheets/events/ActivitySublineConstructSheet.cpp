/*
 * Looks up the levels of one live event by the event's id.
 */
#include "config/sheets/events/ActivitySublineConstructSheet.h"

RowGroup<ActivitySublineConstructData> ActivitySublineConstructSheet::GetActivitySublineConstructDataList(
    const std::string& ActivityId) const {
  return Find(ActivityId);
}
