/*
 * Looks up the base data of one item by id.
 */
#include "config/sheets/items/ItemBaseInfoSheet.h"

Shared<const ItemBaseInfoData> ItemBaseInfoSheet::GetItemBaseInfoData(int ItemId) const { return Find(ItemId); }
