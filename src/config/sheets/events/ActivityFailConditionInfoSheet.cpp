/*
 * Looks up the rules for the lives in one live event.
 */
#include "config/sheets/events/ActivityFailConditionInfoSheet.h"

Shared<const ActivityFailConditionInfoData> ActivityFailConditionInfoSheet::GetActivityFailConditionInfoData(
    const std::string& ActivityId) const {
  return Find(ActivityId);
}
