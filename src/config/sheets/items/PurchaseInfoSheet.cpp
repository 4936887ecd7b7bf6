/*
 * Looks up one purchase for gold by its id.
 */
#include "config/sheets/items/PurchaseInfoSheet.h"

Shared<const PurchaseInfoData> PurchaseInfoSheet::GetPurchaseInfoData(const std::string& PurchaseId) const {
  return Find(PurchaseId);
}
