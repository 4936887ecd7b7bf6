#pragma once
#include "config/RowSheet.h"

/// A line of a reward. Code makes such lines too, for rewards that no sheet knows.
class BonusItemInfoData : public TamberUtils::CSVData {
 public:
  BonusItemInfoData() = default;
  BonusItemInfoData(int bonusId, int itemId, int quantity) : BonusId(bonusId), ItemId(itemId), Quantity(quantity) {}

  int BonusId = 0;
  int ItemId = 0;
  int Quantity = 0;
};

/// What each bonus gives, an item a line.
class BonusItemInfoSheet : public GroupedSheet<BonusItemInfoData, &BonusItemInfoData::BonusId> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Item/BonusItemInfo";
  BonusItemInfoSheet() : GroupedSheet(CONFIG_PATH, 3500) {}
  static constexpr int ConstGoldID = 20001;

  RowGroup<BonusItemInfoData> GetBonusItemInfoDataList(int BonusId) const;
  int GetBonusItemInfoCount(int bonusId) const;
  Shared<const BonusItemInfoData> GetBonusItemInfoData(int bonusId, int index) const;
  /// A copy of the lines, with one of so much gold behind them unless they hold gold already.
  TamberUtils::Rows<BonusItemInfoData> GetBonusItemInfoDataListWithCoin(int BonusId, int coinCount) const;
  int GetGoldCountByBonusID(int bonusId) const;
  /// Sorts the sheet's own list by the priority of its items, highest first: all later callers see that order.
  RowGroup<BonusItemInfoData> GetSortBonusItemInfoDataList(int bonusId) const;
};
