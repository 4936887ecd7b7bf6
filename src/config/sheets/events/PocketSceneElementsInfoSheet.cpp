/*
 * Looks up the scenery of one floor by its index.
 */
#include "config/sheets/events/PocketSceneElementsInfoSheet.h"

RowGroup<PocketSceneElementsInfoData> PocketSceneElementsInfoSheet::GetPocketSceneElementsInfoDataList(
    int LayerIndex) const {
  return Find(LayerIndex);
}
