#pragma once
#include "config/RowSheet.h"

class PocketGroupInfoData : public TamberUtils::CSVData {
 public:
  int GroupId = 0;
  std::string BackGroundColor;  // "RRGGBB"
  std::string GroupName;        // a text id
  std::string GroupIcon;
};

/// Groups of floors that have the same background colour and a common name.
class PocketGroupInfoSheet : public KeyedSheet<PocketGroupInfoData, &PocketGroupInfoData::GroupId> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Activity/PocketBuilding/PocketGroupInfo";
  PocketGroupInfoSheet() : KeyedSheet(CONFIG_PATH, 4) {}

  Shared<const PocketGroupInfoData> GetPocketGroupInfoData(int GroupId) const;
};
