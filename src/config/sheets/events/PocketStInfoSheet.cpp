/*
 * Looks up one speech of the residents by its index.
 */
#include "config/sheets/events/PocketStInfoSheet.h"

Shared<const PocketStInfoData> PocketStInfoSheet::GetPocketStInfoData(int StIndex) const { return Find(StIndex); }
