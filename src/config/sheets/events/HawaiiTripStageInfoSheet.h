#pragma once
#include "config/RowSheet.h"

class HawaiiTripStageInfoData : public TamberUtils::CSVData {
 public:
  int StageID = 0;  // from 0 on, without a gap
  std::string LevelID;
  int ZoneId = 0;          // the clouds that lift; less than 0 for none
  std::string ElementIDs;  // what is built, with bars between
  int BonusNodeId = 0;     // less than 0 for none
  std::string BonusId;     // what its basket holds
  std::string OPStory;     // the stories before, behind the first one, and after
  std::string tutorial;
  std::string EndStory;
  std::string CarSaying;        // text ids with bars between, for taps
  std::string CarMovingSaying;  // on the way there
};

/// The stages of the road trip, in their order. The last one is its end, and has no level.
class HawaiiTripStageInfoSheet : public KeyedSheet<HawaiiTripStageInfoData, &HawaiiTripStageInfoData::StageID> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Activity/HawaiiTrip/HawaiiTripStageInfo";
  HawaiiTripStageInfoSheet() : KeyedSheet(CONFIG_PATH, 8) {}

  Shared<const HawaiiTripStageInfoData> GetHawaiiTripStageInfoData(int StageID) const;
};
