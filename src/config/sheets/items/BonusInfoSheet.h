#pragma once
#include "config/RowSheet.h"

class BonusInfoData : public TamberUtils::CSVData {
 public:
  int BonusId = 0;
  std::string Icon;
  std::string Name;
  std::string Desc;
  std::string Skin;
};

/// Texts and pictures that represent a bonus in the UI.
class BonusInfoSheet : public KeyedSheet<BonusInfoData, &BonusInfoData::BonusId> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Item/BonusInfo";
  BonusInfoSheet() : KeyedSheet(CONFIG_PATH, 700) {}

  Shared<const BonusInfoData> GetBonusInfoData(int BonusId) const;
};
