#pragma once
#include "config/RowSheet.h"

class CompactShopInfoData : public TamberUtils::CSVData {
 public:
  std::string ConfigName;
  int PlayerType = 0;  // a value of the enum PlayerType
  float McMin = 0;     // the player's largest payment must be at least McMin and below McMax
  float McMax = 0;
  float AcMin = 0;  // the player's average payment must be at least AcMin and below AcMax
  float AcMax = 0;
  std::string Packs;  // product ids separated by commas
  std::string Golds;  // product ids separated by commas
};

/// The products in the small shop, by the player's payments. The first row that matches is used.
class CompactShopInfoSheet : public KeyedSheet<CompactShopInfoData, &CompactShopInfoData::ConfigName> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Economy/CompactShopInfo";
  CompactShopInfoSheet() : KeyedSheet(CONFIG_PATH, 16) {}

  Shared<const CompactShopInfoData> GetCompactShopInfoData(const std::string& ConfigName) const;
};
