#pragma once
#include "config/sheets/player/ProfileInfoSheet.h"
#include "engine/draw/pictures/Sprite.h"

class UserInfo;

namespace Tessel {

/// The pictures that stand for players: those of the profile sheet, and that of the social account.
class UserProfileManager : public Tracked {
 public:
  explicit UserProfileManager(UserInfo& userInfo);
  std::vector<int>& AllUserProfiles;  // the record's own list

  PROPERTY Shared<const ::ProfileInfoSheet> ProfileInfoSheet() const;
  PROPERTY std::vector<Shared<const ProfileInfoData>> AllProfiles() const;
  /// The one that he has chosen, or the default picture while that cannot be shown.
  PROPERTY int CurrentUserProfile() const;
  void ChangeUserProfileInfo(int profileId);
  void UnLockProfile(int profileId);
  bool IsUnLock(int profileId) const;

  // ---- Those that were unlocked in this run.
  PROPERTY bool HasNewUnlockProfiles() const;
  bool IsNewLockProfile(int profileId) const;
  void ClearAllNewUnLockProfile();

  // ---- Pictures; none for an id without a row.
  /// Asking for one that cannot be shown makes the default picture the player's.
  Asset<Sprite> GetProfileImage(int profileId, bool isPortraitImage);
  /// Makes it the player's picture too.
  Asset<Sprite> GetDefaultProfileImage(bool isPortraitImage);
  Asset<Sprite> GetProfileBackImage(int profileId) const;
  Asset<Sprite> GetProfileFrontImage(int profileId) const;
  Asset<Sprite> GetProfilePortraitImage(int profileId) const;
  Vector3 GetProfileOffset(int profileId) const;
  PROPERTY Asset<Sprite> FBProfile();
  void LoadFBProfileSprite();
  /// He signed out. The default picture is shown until he is back.
  void DropFBProfile();
  Asset<Sprite> GetRandomSprite();
  /// Another player's, by an id or an address. One that must be fetched comes with "OnEvtLoadPvpItemSprite".
  Asset<Sprite> GetPvpRankProfile(const std::string& rankAvatarUrl);

 private:
  std::string _profileAtlasPath = "UIIcons/ProfileIcon/ProfileIcons";
  UserInfo* _userInfo;
  Asset<Sprite> _fbProfileSprite;
  std::vector<int> _newUnLockProfiles;
};

}  // namespace Tessel
