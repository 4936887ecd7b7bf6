#pragma once
#include "config/RowSheet.h"

class ItemBaseInfoData : public TamberUtils::CSVData {
 public:
  int ItemId = 0;
  std::string Name;
  std::string Desc;
  std::string Icon;  // path below UIIcons/
  int Type = 0;
  int SubType = 0;          // minutes, for infinite lives
  bool IsSuper = false;     // represents all items of a bonus, see SuperItemInfoSheet
  std::string SpecialFlag;  // repair group that the item unlocks
  int Priority = 0;         // items with a higher priority are shown first
};

/// All items that a player can own.
class ItemBaseInfoSheet : public KeyedSheet<ItemBaseInfoData, &ItemBaseInfoData::ItemId> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Item/ItemBaseInfo";
  ItemBaseInfoSheet() : KeyedSheet(CONFIG_PATH, 64) {}

  Shared<const ItemBaseInfoData> GetItemBaseInfoData(int ItemId) const;
  /// Returns false for an item that only a newer version of the game has. Such an item must not be given to the player
  /// before the update, because it would be lost.
  bool Knows(int ItemId) const { return GetItemBaseInfoData(ItemId) != nullptr; }
};
