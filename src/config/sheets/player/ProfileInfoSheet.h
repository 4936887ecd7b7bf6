#pragma once
#include "config/RowSheet.h"

class ProfileInfoData : public TamberUtils::CSVData {
 public:
  int ProfileId = 0;  // also the id of the item that unlocks the picture
  std::string ProfileName;
  std::string PortraitImage;
  std::string FrontImage;
  std::string BackImage;
  bool IsActive = false;  // every player has the picture from the start
  float OffsetX = 0;
  float OffsetY = 0;
};

/// The profile pictures that a player can choose.
class ProfileInfoSheet : public KeyedSheet<ProfileInfoData, &ProfileInfoData::ProfileId> {
 public:
  static constexpr const char* CONFIG_PATH = "Config/User/ProfileInfo";
  ProfileInfoSheet() : KeyedSheet(CONFIG_PATH, 16) {}

  Shared<const ProfileInfoData> GetProfileInfoData(int ProfileId) const;
};
