#pragma once
#include "config/RowSheet.h"

class PackPushConfigData : public TamberUtils::CSVData {
 public:
  std::string ConfigName;
  bool Enable = false;
  int PackType = 0;
  int PlayerType = 0;  // a value of the enum PlayerType
  int ShowCount = 0;   // maximum number of times that the pack is shown
  float McMin = 0;     // the player's largest payment must be at least McMin and below McMax
  float McMax = 0;
  float AcMin = 0;  // the player's average payment must be at least AcMin and below AcMax
  float AcMax = 0;
  int OpenLevel = 0;
  int CloseLevel = 0;
  std::string OpenTime;  // yyyy/MM/dd/HH/mm/ss in the device's time zone
  std::string CloseTime;
  std::string RegionalLanguage;  // checked if the player's country is unknown
  std::string CountryCode;
  float RebuyTimeSpan = 0;     // hours between a purchase and the next offer
  float ReappearTimeSpan = 0;  // minimum hours between two offers
  /// The pack is only offered again after one of two conditions: this many hours have passed since the login, or the
  /// player has played PlayLevelForReappear levels since the login.
  float PlayTimeForReappear = 0;
  int PlayLevelForReappear = 0;
  int PushOrder = 0;  // how a pack is chosen from Packs: 0 in order, 1 at random
  std::string Packs;  // product ids separated by commas
};

/// Rules that decide which packs are offered to which player, and when. For each pack type, the first row that matches
/// is used.
class PackPushConfigSheet : public KeyedSheet<PackPushConfigData, &PackPushConfigData::ConfigName> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/Economy/PackPushConfig";
  PackPushConfigSheet() : KeyedSheet(CONFIG_PATH, 128) {}

  Shared<const PackPushConfigData> GetPackPushConfigData(const std::string& ConfigName) const;
};
