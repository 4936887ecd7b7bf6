/*
 * Looks up one week of rewards by its config name.
 */
#include "config/sheets/items/DailyRewardSheet.h"

Shared<const DailyRewardData> DailyRewardSheet::GetDailyRewardData(const std::string& ConfigName) const {
  return Find(ConfigName);
}
