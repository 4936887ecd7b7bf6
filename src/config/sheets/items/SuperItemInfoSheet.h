/*
 * Holds rows that lead from the id of a super item to a bonus id. The items of that bonus aren't
 * stored here.
 */
#pragma once
#include "config/RowSheet.h"

class SuperItemInfoData : public TamberUtils::CSVData {
 public:
  int ItemId = 0;
  int BonusId = 0;
};

/// The bonus that each super item represents.
class SuperItemInfoSheet : public KeyedSheet<SuperItemInfoData, &SuperItemInfoData::ItemId> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Item/SuperItemInfo";
  SuperItemInfoSheet() : KeyedSheet(CONFIG_PATH, 16) {}

  Shared<const SuperItemInfoData> GetSuperItemInfoData(int ItemId) const;
};
