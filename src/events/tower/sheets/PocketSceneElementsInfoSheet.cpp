#include "events/tower/sheets/PocketSceneElementsInfoSheet.h"

RowGroup<PocketSceneElementsInfoData> PocketSceneElementsInfoSheet::GetPocketSceneElementsInfoDataList(
    int LayerIndex) const {
  return Find(LayerIndex);
}
