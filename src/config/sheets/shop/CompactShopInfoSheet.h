#pragma once
#include "config/RowSheet.h"

class CompactShopInfoData : public TamberUtils::CSVData {
 public:
  std::string ConfigName;
  int PlayerType = 0;  // a number of PlayerType
  float McMin = 0;     // of the largest payment, and upper bounds are left out
  float McMax = 0;
  float AcMin = 0;  // of the average payment
  float AcMax = 0;
  std::string Packs;  // products, with commas between
  std::string Golds;  // the same
};

/// What the small shop offers to whom. The first row that fits holds.
class CompactShopInfoSheet : public KeyedSheet<CompactShopInfoData, &CompactShopInfoData::ConfigName> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Economy/CompactShopInfo";
  CompactShopInfoSheet() : KeyedSheet(CONFIG_PATH, 16) {}

  Shared<const CompactShopInfoData> GetCompactShopInfoData(const std::string& ConfigName) const;
};
