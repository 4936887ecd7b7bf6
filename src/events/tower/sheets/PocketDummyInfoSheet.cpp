#include "events/tower/sheets/PocketDummyInfoSheet.h"

RowGroup<PocketDummyInfoData> PocketDummyInfoSheet::GetPocketDummyInfoDataList(int LayerIndex) const {
  return Find(LayerIndex);
}
