/*
 * Looks up which bonus a super item represents.
 */
#include "config/sheets/items/SuperItemInfoSheet.h"

Shared<const SuperItemInfoData> SuperItemInfoSheet::GetSuperItemInfoData(int ItemId) const { return Find(ItemId); }
