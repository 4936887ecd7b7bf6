#pragma once
#include "config/RowSheet.h"

class PocketLayerInfoData : public TamberUtils::CSVData {
 public:
  int LayerIndex = 0;
  int GroupId = 0;
  std::string LayerSpineName;
  std::string BonusRepairGroupId;  // the gift: a decoration group of the home
  int BonusSkin = 0;               // the picture of its box
  // What the whole tower's score must be.
  int BuildingStart = 0;
  int BuildingHalf = 0;
  int BuildComplete = 0;
};

/// The tower's floors. They are numbered from 0 without a gap, and none is complete before the one below it.
class PocketLayerInfoSheet : public KeyedSheet<PocketLayerInfoData, &PocketLayerInfoData::LayerIndex> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Activity/PocketBuilding/PocketLayerInfo";
  PocketLayerInfoSheet() : KeyedSheet(CONFIG_PATH, 4) {}
  /// Sorts the rows from below.
  void Init() override;

  Shared<const PocketLayerInfoData> GetPocketLayerInfoData(int LayerIndex) const;
  /// From below. None for a group without floors.
  RowGroup<PocketLayerInfoData> GetGroupLayersByGroupId(int groupId) const;

 private:
  Table<int, RowGroup<PocketLayerInfoData>> _groups;
};
