#include "events/tower/PocketBuildingUtil.h"

#include "config/sheets/events/PocketLayerInfoSheet.h"
#include "events/ActivityUtil.h"
#include "framework/collections/BinarySearch.h"

ELayerState PocketBuildingUtil::GetLayerState(Shared<const PocketLayerInfoData> layerInfo, int sceneScore) {
  if (sceneScore >= layerInfo->BuildComplete) return ELayerState::BuildComplete;
  if (sceneScore >= layerInfo->BuildingHalf) return ELayerState::BuildingHalf;
  if (sceneScore >= layerInfo->BuildingStart) return ELayerState::BuildingStart;
  return ELayerState::UnBuilt;
}

int PocketBuildingUtil::ScoreToLayer(Shared<const PocketLayerInfoSheet> layerInfoSheet, int score) {
  const auto& floors = layerInfoSheet->DataArray;
  const int at = BSFirstSatisfied(floors, [&](const auto& floor) { return floor->BuildComplete > score; });
  return at < 0 ? -1 : floors[at]->LayerIndex;
}

bool PocketBuildingUtil::IsPointerOverUiObject() { return ActivityUtil::IsPointerOverGameObject(PocketIgnoreSet); }
