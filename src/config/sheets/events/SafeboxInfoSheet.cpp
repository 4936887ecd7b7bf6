/*
 * Looks up the safebox settings of one payer level.
 */
#include "config/sheets/events/SafeboxInfoSheet.h"

Shared<const SafeboxInfoData> SafeboxInfoSheet::GetSafeboxInfoData(const std::string& PayerTarget) const {
  return Find(PayerTarget);
}
