/*
 * Looks up the screenplays and panels of one live event by its id.
 */
#include "config/sheets/events/ActivityContentInfoSheet.h"

Shared<const ActivityContentInfoData> ActivityContentInfoSheet::GetActivityContentInfoData(
    const std::string& ActivityId) const {
  return Find(ActivityId);
}
