/*
 * Looks up the settings of one event token by its currency id.
 */
#include "config/sheets/events/ActivityCurrencyInfoSheet.h"

Shared<const ActivityCurrencyInfoData> ActivityCurrencyInfoSheet::GetActivityCurrencyInfoData(int CurrencyID) const {
  return Find(CurrencyID);
}
