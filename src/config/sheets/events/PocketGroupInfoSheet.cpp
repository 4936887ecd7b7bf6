/*
 * Looks up one group of floors by its id.
 */
#include "config/sheets/events/PocketGroupInfoSheet.h"

Shared<const PocketGroupInfoData> PocketGroupInfoSheet::GetPocketGroupInfoData(int GroupId) const {
  return Find(GroupId);
}
