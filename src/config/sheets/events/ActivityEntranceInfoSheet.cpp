/*
 * Looks up one entrance icon by its id.
 */
#include "config/sheets/events/ActivityEntranceInfoSheet.h"

Shared<const ActivityEntranceInfoData> ActivityEntranceInfoSheet::GetActivityEntranceInfoData(
    const std::string& EntranceId) const {
  return Find(EntranceId);
}
