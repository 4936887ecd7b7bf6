#pragma once
#include "config/RowSheet.h"

class BuyStepsData : public TamberUtils::CSVData {
 public:
  int BuyTimes = 0;
  int GoldCost = 0;
  int Steps = 0;
  int Bonus = 0;
  std::string Desc;
};

/// Prices of extra moves. The price depends on how often the player has bought moves in the same level.
class BuyStepsSheet : public KeyedSheet<BuyStepsData, &BuyStepsData::BuyTimes> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Item/BuySteps";
  BuyStepsSheet() : KeyedSheet(CONFIG_PATH, 8) {}

  Shared<const BuyStepsData> GetBuyStepsData(int BuyTimes) const;
  /// Returns how many purchases have their own price. All later purchases cost as much as the last of these.
  int GetBuyStepsCount() const;
};
