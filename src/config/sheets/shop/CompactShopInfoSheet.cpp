/*
 * Finds a row of the small shop by its ConfigName.
 */
#include "config/sheets/shop/CompactShopInfoSheet.h"

Shared<const CompactShopInfoData> CompactShopInfoSheet::GetCompactShopInfoData(const std::string& ConfigName) const {
  return Find(ConfigName);
}
