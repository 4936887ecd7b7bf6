/*
 * Looks up the residents of one floor by its index.
 */
#include "config/sheets/events/PocketDummyInfoSheet.h"

RowGroup<PocketDummyInfoData> PocketDummyInfoSheet::GetPocketDummyInfoDataList(int LayerIndex) const {
  return Find(LayerIndex);
}
