#pragma once
#include "config/RowSheet.h"

class PocketSceneElementsInfoData : public TamberUtils::CSVData {
 public:
  int LayerIndex = 0;
  int ElementId = 0;
  std::string ElementsType;  // a prefab below Prefabs/PocketBuilding/PerspectiveElements/
  bool isInFront = false;    // true: in front of the tower; false: behind it
  float PersSpeedX = 0;      // parallax: 0 stays still on the screen, 1 moves with the floor
  float PosX = 0;
  float PosY = 0;  // distance below the top edge of the floor
  float SizeX = 0;
  float SizeY = 0;
  std::string AnimState;
};

/// The scenery in front of and behind each floor of the tower.
class PocketSceneElementsInfoSheet
    : public GroupedSheet<PocketSceneElementsInfoData, &PocketSceneElementsInfoData::LayerIndex> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Activity/PocketBuilding/PocketSceneElementsInfo";
  PocketSceneElementsInfoSheet() : GroupedSheet(CONFIG_PATH, 4) {}

  RowGroup<PocketSceneElementsInfoData> GetPocketSceneElementsInfoDataList(int LayerIndex) const;
};
