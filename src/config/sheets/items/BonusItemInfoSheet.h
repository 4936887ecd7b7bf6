#pragma once
#include "config/RowSheet.h"

/// One item of a bonus. Code also creates such rows, for rewards that are in no sheet.
class BonusItemInfoData : public TamberUtils::CSVData {
 public:
  BonusItemInfoData() = default;
  BonusItemInfoData(int bonusId, int itemId, int quantity) : BonusId(bonusId), ItemId(itemId), Quantity(quantity) {}

  int BonusId = 0;
  int ItemId = 0;
  int Quantity = 0;
};

/// The items of each bonus, with one row for each item.
class BonusItemInfoSheet : public GroupedSheet<BonusItemInfoData, &BonusItemInfoData::BonusId> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Item/BonusItemInfo";
  BonusItemInfoSheet() : GroupedSheet(CONFIG_PATH, 3500) {}
  static constexpr int ConstGoldID = 20001;

  RowGroup<BonusItemInfoData> GetBonusItemInfoDataList(int BonusId) const;
  int GetBonusItemInfoCount(int bonusId) const;
  Shared<const BonusItemInfoData> GetBonusItemInfoData(int bonusId, int index) const;
  /// Returns a copy of the bonus's rows. If they contain no gold, `coinCount` gold is added.
  TamberUtils::Rows<BonusItemInfoData> GetBonusItemInfoDataListWithCoin(int BonusId, int coinCount) const;
  int GetGoldCountByBonusID(int bonusId) const;
  /// Sorts the sheet's own list by the priority of its items, highest first, and returns it. All later callers see the
  /// new order.
  RowGroup<BonusItemInfoData> GetSortBonusItemInfoDataList(int bonusId) const;
};
