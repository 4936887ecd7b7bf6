#pragma once
#include "config/RowSheet.h"

class PocketLayerInfoData : public TamberUtils::CSVData {
 public:
  int LayerIndex = 0;
  int GroupId = 0;
  std::string LayerSpineName;
  std::string BonusRepairGroupId;  // the gift on this floor: a repair group for the home
  int BonusSkin = 0;               // index of the gift box's picture
  // Scores at which this floor is started, half built and complete. They are scores of the whole tower.
  int BuildingStart = 0;
  int BuildingHalf = 0;
  int BuildComplete = 0;
};

/// The floors of the tower, numbered from 0 without gaps. A floor is never complete before the floor below it.
class PocketLayerInfoSheet : public KeyedSheet<PocketLayerInfoData, &PocketLayerInfoData::LayerIndex> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Activity/PocketBuilding/PocketLayerInfo";
  PocketLayerInfoSheet() : KeyedSheet(CONFIG_PATH, 4) {}
  /// Sorts the floors from bottom to top.
  void Init() override;

  Shared<const PocketLayerInfoData> GetPocketLayerInfoData(int LayerIndex) const;
  /// Returns the floors from bottom to top, or null if the group has none.
  RowGroup<PocketLayerInfoData> GetGroupLayersByGroupId(int groupId) const;

 private:
  Table<int, RowGroup<PocketLayerInfoData>> _groups;
};
