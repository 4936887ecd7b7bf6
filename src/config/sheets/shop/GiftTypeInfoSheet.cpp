/*
 * Returns the group of rows that share a GiftType.
 */
#include "config/sheets/shop/GiftTypeInfoSheet.h"

RowGroup<GiftTypeInfoData> GiftTypeInfoSheet::GetGiftTypeInfoDataList(const std::string& GiftType) const {
  return Find(GiftType);
}
