/*
 * Describes the tokens of live events, with the event that each one belongs to and its ratio,
 * threshold and limit.
 */
#pragma once
#include "config/RowSheet.h"

class ActivityCurrencyInfoData : public TamberUtils::CSVData {
 public:
  int CurrencyID = 0;  // id of an item
  std::string ActivityId;
  std::string Desc;
  // SafeboxInfoData has an Override field for each of these three numbers.
  int ClaimRatio = 0;
  int TriggerThreshold = 0;
  int MaxLimit = 0;
};

/// The tokens that players collect in live events.
class ActivityCurrencyInfoSheet : public KeyedSheet<ActivityCurrencyInfoData, &ActivityCurrencyInfoData::CurrencyID> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Activity/ActivityCurrencyInfo";
  ActivityCurrencyInfoSheet() : KeyedSheet(CONFIG_PATH, 4) {}

  // The key is the token, not the event, so an ActivityId can't be used here.
  Shared<const ActivityCurrencyInfoData> GetActivityCurrencyInfoData(int CurrencyID) const;
};
