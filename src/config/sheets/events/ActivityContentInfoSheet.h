/*
 * Links a live event to its entrances, screenplays and panels. The sheet uses the event id as its
 * key, so an event's whole content is read from a single row.
 */
#pragma once
#include "config/RowSheet.h"

class ActivityContentInfoData : public TamberUtils::CSVData {
 public:
  std::string ActivityId;
  // The only list in the row: an event can have several entrances.
  std::vector<std::string> EntranceIds;
  std::string FirstStartSpot;  // "Spot" means screenplay in these names
  std::string StartSpot;
  std::string StartSpotComplete;
  std::string EndSpot;
  std::string SuccessSpot;
  std::string FailSpot;
  std::string NotifyPanel;
  std::string StartPanel;
  std::string EndPanel;
  std::string SummaryPlot;
  std::string SummaryPanel;
};

/// The screenplays and panels that belong to a live event.
class ActivityContentInfoSheet : public KeyedSheet<ActivityContentInfoData, &ActivityContentInfoData::ActivityId> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Activity/ActivityContentInfo";
  ActivityContentInfoSheet() : KeyedSheet(CONFIG_PATH, 8) {}

  // Returns null for an id without a row, so check the result before use.
  Shared<const ActivityContentInfoData> GetActivityContentInfoData(const std::string& ActivityId) const;
};
