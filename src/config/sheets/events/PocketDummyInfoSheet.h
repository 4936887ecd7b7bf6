#pragma once
#include "config/RowSheet.h"

class PocketDummyInfoData : public TamberUtils::CSVData {
 public:
  int LayerIndex = 0;
  int DummyActor = 0;  // index of the resident
  // What the resident says after a tap, and without one. The numbers are keys of PocketStInfoSheet.
  std::optional<std::vector<int>> HitSpeakings;
  std::optional<std::vector<int>> IdleSpeakings;
  std::optional<std::vector<int>> Behaviour;  // 4 × 4 weights for the changes between the resident's 4 states
};

/// The residents of each floor of the tower, and how they behave.
class PocketDummyInfoSheet : public GroupedSheet<PocketDummyInfoData, &PocketDummyInfoData::LayerIndex> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Activity/PocketBuilding/PocketDummyInfo";
  PocketDummyInfoSheet() : GroupedSheet(CONFIG_PATH, 4) {}

  RowGroup<PocketDummyInfoData> GetPocketDummyInfoDataList(int LayerIndex) const;
};
