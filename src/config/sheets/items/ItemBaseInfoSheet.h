#pragma once
#include "config/RowSheet.h"

class ItemBaseInfoData : public TamberUtils::CSVData {
 public:
  int ItemId = 0;
  std::string Name;
  std::string Desc;
  std::string Icon;  // below UIIcons/
  int Type = 0;
  int SubType = 0;          // minutes, for infinite life
  bool IsSuper = false;     // stands for the items of a bonus
  std::string SpecialFlag;  // the repair group that it unlocks
  int Priority = 0;         // higher ones are shown first
};

/// All that a player can own.
class ItemBaseInfoSheet : public KeyedSheet<ItemBaseInfoData, &ItemBaseInfoData::ItemId> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Item/ItemBaseInfo";
  ItemBaseInfoSheet() : KeyedSheet(CONFIG_PATH, 64) {}

  Shared<const ItemBaseInfoData> GetItemBaseInfoData(int ItemId) const;
  /// What only a newer version of the game knows would be lost here: it waits for the update.
  bool Knows(int ItemId) const { return GetItemBaseInfoData(ItemId) != nullptr; }
};
