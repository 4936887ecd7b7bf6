#pragma once
#include "config/RowSheet.h"

class PocketDummyInfoData : public TamberUtils::CSVData {
 public:
  int LayerIndex = 0;
  int DummyActor = 0;  // the resident's place in the cast
  // Rows of PocketStInfo.
  std::optional<std::vector<int>> HitSpeakings;
  std::optional<std::vector<int>> IdleSpeakings;
  std::optional<std::vector<int>> Behaviour;  // 4 × 4 weights: from each state to each
};

/// Who is met on which floor, and how he behaves there.
class PocketDummyInfoSheet : public GroupedSheet<PocketDummyInfoData, &PocketDummyInfoData::LayerIndex> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Activity/PocketBuilding/PocketDummyInfo";
  PocketDummyInfoSheet() : GroupedSheet(CONFIG_PATH, 4) {}

  RowGroup<PocketDummyInfoData> GetPocketDummyInfoDataList(int LayerIndex) const;
};
