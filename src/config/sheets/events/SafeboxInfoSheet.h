#pragma once
#include "config/RowSheet.h"

class SafeboxInfoData : public TamberUtils::CSVData {
 public:
  std::string PayerTarget;
  std::string BuyId;                 // product that opens the safebox
  int TriggerThresholdOverride = 0;  // tokens that the safebox needs before it can be bought
  int MaxLimitOverride = 0;          // maximum number of tokens
  int ClaimRatioOverride = 0;        // tokens for each coin that a level pays
};

/// The safebox of each payer level.
class SafeboxInfoSheet : public KeyedSheet<SafeboxInfoData, &SafeboxInfoData::PayerTarget> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Activity/Safebox/SafeboxInfo";
  SafeboxInfoSheet() : KeyedSheet(CONFIG_PATH, 32) {}

  Shared<const SafeboxInfoData> GetSafeboxInfoData(const std::string& PayerTarget) const;
};
