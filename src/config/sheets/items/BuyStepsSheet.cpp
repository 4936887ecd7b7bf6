/*
 * Looks up the price of extra moves by purchase number, and counts the priced purchases.
 */
#include "config/sheets/items/BuyStepsSheet.h"

Shared<const BuyStepsData> BuyStepsSheet::GetBuyStepsData(int BuyTimes) const { return Find(BuyTimes); }

int BuyStepsSheet::GetBuyStepsCount() const { return DataDict.Count(); }
