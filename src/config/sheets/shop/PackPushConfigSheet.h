#pragma once
#include "config/RowSheet.h"

class PackPushConfigData : public TamberUtils::CSVData {
 public:
  std::string ConfigName;
  bool Enable = false;
  int PackType = 0;
  int PlayerType = 0;  // a number of PlayerType
  int ShowCount = 0;   // how often at most
  float McMin = 0;     // of the largest payment, and upper bounds are left out
  float McMax = 0;
  float AcMin = 0;  // of the average payment
  float AcMax = 0;
  int OpenLevel = 0;
  int CloseLevel = 0;
  std::string OpenTime;  // yyyy/MM/dd/HH/mm/ss on the device
  std::string CloseTime;
  std::string RegionalLanguage;  // for players without a country
  std::string CountryCode;
  float RebuyTimeSpan = 0;        // hours after a purchase
  float ReappearTimeSpan = 0;     // hours after a show
  float PlayTimeForReappear = 0;  // hours since the login
  int PlayLevelForReappear = 0;   // or so many levels tried
  int PushOrder = 0;              // 0 in turn, 1 at random
  std::string Packs;              // products, with commas between
};

/// Who is offered which pack, and when. Of a pack type the first row that fits holds.
class PackPushConfigSheet : public KeyedSheet<PackPushConfigData, &PackPushConfigData::ConfigName> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Economy/PackPushConfig";
  PackPushConfigSheet() : KeyedSheet(CONFIG_PATH, 128) {}

  Shared<const PackPushConfigData> GetPackPushConfigData(const std::string& ConfigName) const;
};
