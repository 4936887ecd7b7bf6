#pragma once
#include "config/RowSheet.h"

class PocketStInfoData : public TamberUtils::CSVData {
 public:
  int StIndex = 0;
  std::vector<std::string> StLanguageKey;  // text ids, shown one after another
};

/// What the residents of the tower say.
class PocketStInfoSheet : public KeyedSheet<PocketStInfoData, &PocketStInfoData::StIndex> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Activity/PocketBuilding/PocketStInfo";
  PocketStInfoSheet() : KeyedSheet(CONFIG_PATH, 4) {}

  Shared<const PocketStInfoData> GetPocketStInfoData(int StIndex) const;
};
