/*
 * Looks up the conditions and times of one live event by its id.
 */
#include "config/sheets/events/ActivityBaseInfoSheet.h"

Shared<const ActivityBaseInfoData> ActivityBaseInfoSheet::GetActivityBaseInfoData(const std::string& ActivityId) const {
  return Find(ActivityId);
}
