/*
 * Looks up the texts and pictures of one bonus by id.
 */
#include "config/sheets/items/BonusInfoSheet.h"

Shared<const BonusInfoData> BonusInfoSheet::GetBonusInfoData(int BonusId) const { return Find(BonusId); }
