/*
 * Looks up one stage of the road trip by its number.
 */
#include "config/sheets/events/HawaiiTripStageInfoSheet.h"

Shared<const HawaiiTripStageInfoData> HawaiiTripStageInfoSheet::GetHawaiiTripStageInfoData(int StageID) const {
  return Find(StageID);
}
