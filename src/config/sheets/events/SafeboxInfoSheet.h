#pragma once
#include "config/RowSheet.h"

class SafeboxInfoData : public TamberUtils::CSVData {
 public:
  std::string PayerTarget;
  std::string BuyId;                 // the product that opens it
  int TriggerThresholdOverride = 0;  // tokens before it can be bought
  int MaxLimitOverride = 0;          // tokens that it holds
  int ClaimRatioOverride = 0;        // coins to tokens
};

/// The safebox of each payer level.
class SafeboxInfoSheet : public KeyedSheet<SafeboxInfoData, &SafeboxInfoData::PayerTarget> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Activity/Safebox/SafeboxInfo";
  SafeboxInfoSheet() : KeyedSheet(CONFIG_PATH, 32) {}

  Shared<const SafeboxInfoData> GetSafeboxInfoData(const std::string& PayerTarget) const;
};
