#pragma once
#include "config/RowSheet.h"

class PocketSceneElementsInfoData : public TamberUtils::CSVData {
 public:
  int LayerIndex = 0;
  int ElementId = 0;
  std::string ElementsType;  // a template below Prefabs/PocketBuilding/PerspectiveElements/
  bool isInFront = false;    // of the tower
  float PersSpeedX = 0;      // 0 stays on the screen, 1 goes along with its floor
  float PosX = 0;
  float PosY = 0;  // below the top edge of its floor
  float SizeX = 0;
  float SizeY = 0;
  std::string AnimState;
};

/// What stands around the tower, by the floor beside which it is seen.
class PocketSceneElementsInfoSheet
    : public GroupedSheet<PocketSceneElementsInfoData, &PocketSceneElementsInfoData::LayerIndex> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Activity/PocketBuilding/PocketSceneElementsInfo";
  PocketSceneElementsInfoSheet() : GroupedSheet(CONFIG_PATH, 4) {}

  RowGroup<PocketSceneElementsInfoData> GetPocketSceneElementsInfoDataList(int LayerIndex) const;
};
