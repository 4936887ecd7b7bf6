#pragma once
#include "config/RowSheet.h"

class HawaiiTripStageInfoData : public TamberUtils::CSVData {
 public:
  int StageID = 0;  // from 0, without gaps
  std::string LevelID;
  int ZoneId = 0;          // map zone whose clouds are removed; below 0: none
  std::string ElementIDs;  // map elements that are built, separated by "|"
  int BonusNodeId = 0;     // id of the basket on the map; below 0: none
  std::string BonusId;     // bonus in the basket
  /// Stories: OPStory and tutorial are played before the car drives to this stage, EndStory afterwards.
  std::string OPStory;
  std::string tutorial;
  std::string EndStory;
  std::string CarSaying;        // text ids separated by "|"; a tap on the car shows one
  std::string CarMovingSaying;  // text id; shown while the car drives to this stage
};

/// The stages of the road trip, in order. The last stage is the end of the trip and has no level.
class HawaiiTripStageInfoSheet : public KeyedSheet<HawaiiTripStageInfoData, &HawaiiTripStageInfoData::StageID> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Activity/HawaiiTrip/HawaiiTripStageInfo";
  HawaiiTripStageInfoSheet() : KeyedSheet(CONFIG_PATH, 8) {}

  Shared<const HawaiiTripStageInfoData> GetHawaiiTripStageInfoData(int StageID) const;
};
