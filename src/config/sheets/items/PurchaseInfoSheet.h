#pragma once
#include "config/RowSheet.h"

class PurchaseInfoData : public TamberUtils::CSVData {
 public:
  std::string PurchaseId;
  std::string Name;
  std::string Desc;
  int Type = 0;
  int GoldCost = 0;
  int BonusId = 0;
  std::string Icon;
};

/// What the player can buy with gold. "Helper_1" to "Helper_3" are the boosters that are offered before a level.
class PurchaseInfoSheet : public KeyedSheet<PurchaseInfoData, &PurchaseInfoData::PurchaseId> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Economy/PurchaseInfo";
  PurchaseInfoSheet() : KeyedSheet(CONFIG_PATH, 32) {}

  Shared<const PurchaseInfoData> GetPurchaseInfoData(const std::string& PurchaseId) const;
};
