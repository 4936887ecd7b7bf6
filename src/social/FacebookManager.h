#pragma once
#include "engine/devices/Social.h"
#include "engine/draw/pictures/Texture.h"
#include "engine/files/text/Json.h"
#include "framework/SimpleSingleton.h"
#include "net/NetworkManager.h"

namespace Protocol {
class CommonUserFriendsInfoResponse;
class SharePassReq;
class SharePhotoReq;
class UserFriendsRequest;
}  // namespace Protocol

/// The social service: the player's account, and the player's friends. Friends can give each other lives. These
/// functions never change the player's own number of lives; the callers do that.
class FacebookManager : public SimpleSingleton<FacebookManager> {
 public:
  using Ids = std::vector<std::string>;
  using Done = Callback<void(bool)>;

  struct FacebookFriendInfo {
    std::string FriendName;
    std::string FriendId;  // with the prefix of login ids, "fb_"
    std::string FriendPictureUrl;
    int FriendLevel = 0;        // 0: unknown, or the friend doesn't play
    bool IsLevelKnown = false;  // the server has answered the request for the level
    Asset<Texture> FriendPicture;
  };
  using Friends = Table<std::string, Shared<FacebookFriendInfo>>;  // the keys are FriendIds

  /// Only loads the stored picture of the player. FbInit() sets up the service.
  void Init() override;

  // ---- Signing in.
  using OnFbLoginSucceed = Callback<void(const SocialToken&)>;
  using OnFbLoginFailed = Callback<void(bool isCancel, const std::string& errorInfo)>;
  inline static const std::vector<std::string> PERMISSIONS = {"public_profile", "email", "user_friends"};
  void FbInit();
  PROPERTY bool IsLoginFBSDK() const { return Social::Token().has_value(); }
  /// Returns false if the sign-in has expired, which happens after some weeks. The service returns no friends then.
  PROPERTY bool IsSignInValid() const;
  /// Signs in to the service. Doesn't ask the player if the last sign-in is still valid and includes all PERMISSIONS.
  void FbLogin(OnFbLoginSucceed succeed, OnFbLoginFailed failed);
  /// Returns true if the player has granted all PERMISSIONS.
  bool CheckTokenPermissions() const;
  /// Only signs out of the service. ForgetPlayer() and ClearFriendsData() delete the player's data.
  void FbLogout();
  PROPERTY bool IsLoginFBing() const { return _isLoginFBing; }
  /// Returns true if the player has cancelled the last request in the service's window. Callers show no error message
  /// then.
  PROPERTY bool WasCancelled() const { return _wasCancelled; }

  // ---- The player's own data.
  /// Returns the player's id at the service, without the prefix of login ids. Until it is set after a start, it is
  /// taken from the login id of the save.
  PROPERTY std::string FacebookId() const;
  void SetFacebookId(const std::string& value) { _facebookId = value; }
  PROPERTY Asset<Texture> FacePic();
  void SetFacePic(Asset<Texture> value);
  Asset<Texture> LoadLocalFBPic();
  void GetUserInfo();
  void GetUserPicture();
  /// Deletes the player's name, email and picture from memory and from the device, because another player may use the
  /// device next.
  void ForgetPlayer();
  /// Returns true if the bonus for connecting an account is still available.
  PROPERTY bool CanGetBonus() const { return RewardId.empty(); }
  /// Returns true if this save has received the bonus for connecting, with any account.
  PROPERTY bool HadBonus() const;
  /// Returns true if the player has earned the bonus for connecting with the current account, but this save hasn't
  /// received it yet. This is stored on the device, so the bonus isn't lost if the game is killed.
  PROPERTY bool IsBonusDue() const;
  /// Call this when the player has earned the bonus for connecting with the current account.
  void RecordBonusDue();
  /// Call this when the player gets the bonus. This save then never gets the bonus again, with any account.
  void RecordBonusGranted();
  std::string FaceId;
  std::string FaceName;
  std::string FaceEmail;
  /// The account that has received the bonus for connecting; empty if there is none.
  std::string RewardId;

  // ---- Friends.
  void LoadAllFriendsData();
  /// Clears the friends, the player's own id and the list of shared photos.
  void ClearFriendsData();
  /// Requests the friends' levels and the two lists of lives (see below) from the game server.
  /// If a request fails, this function is called again automatically.
  void RequestFriendLevelsAndLives();
  /// Requests the friends and the player's own data from the service again, if they are missing. If the list of friends
  /// can't be loaded, this function is called again automatically.
  void TryLoadFriendsDataAgain();
  /// Returns true if the list of friends is loaded. It may be empty.
  PROPERTY bool HasLoadedFriends() const { return _isSuccessFBAPILoadFriendsList; }
  void GetFbFriends(Done onFinish = {});
  void GetFriendsPictureAndLevelData(Done onFinish = {});
  void GetFriendsPicture(const Ids& ids, Callback<void()> callback);
  void GetFriendsLevel(const Ids& ids, Callback<void()> callback);
  void UpdateFriendsLevelInfo(const Protocol::CommonUserFriendsInfoResponse& answer);
  /// Returns a copy of the table. Both tables share the same friend objects.
  Friends GetDictFBFriendInfos() const { return DictFacebookFriendInfos; }
  Shared<FacebookFriendInfo> GetInfoByFacebookId(const std::string& friendId) const;
  Asset<Texture> GetPictureByFacebookId(const std::string& friendId) const;
  std::string GetNameByFacebookId(const std::string& friendId) const;
  /// Lets the player invite friends. `callback` gets false if the service has failed or the player has closed its
  /// window.
  void FbAppRequest(Done callback = {});
  Friends DictFacebookFriendInfos;

  // ---- Lives. The player can give each friend one life a day, and ask each friend for one life a day. There are two
  // lists of lives: friends that have given the player a life, and friends that ask for one.
  /// Requests both lists of lives if an account is connected, and then updates the button for them.
  void LoadFriendsSendAndRequestData();
  /// Requests both lists of lives. Calls `callback` twice: with false after the first answer, and with true after the
  /// second. Without a network, it is called once, with false. The old lists are kept until the new ones arrive.
  void LoadFriendsgiveAndAskLifeList(Done callback);
  /// If `finish` is true, tells the panels that both lists are loaded.
  void CheckLoadFinish(bool finish);
  /// Updates the button for the friends' lives.
  void OnFriendSendAndAskListLoadFinish();
  /// GetFriendsgiveList() returns the friends that have given the player a life, GetFriendsRequestList() the friends
  /// that ask for one. If `checkFbInfo` is true, the result only contains friends whose data is loaded.
  Ids GetFriendsgiveList(bool checkFbInfo) const;
  Ids GetFriendsRequestList(bool checkFbInfo) const;
  void GiveFriendsLife(const Ids& ids, Done callback);
  void AskFriendsForLife(const Ids& ids, Done callback);
  void AcceptFriendsLife(const Ids& ids, Done callback);
  /// Stores that the player has given these friends a life today, or asked them for one.
  void SaveGiveFriendsLifeList(const Ids& ids);
  void SaveAskFriendsForLifeList(const Ids& ids);
  Friends GetFbFriendsCanSendLife() const;
  Friends GetFbFriendsCanAskLife() const;
  Ids GetFbFriendsListCanSendLife() const;
  Ids GetFbFriendsListCanAskLife() const;
  Ids GetFbFrinedsListHasSend() const;
  Ids GetFbFriendsListHasAskLife() const;
  void ClearSentAndAskedInfo();

  // ---- Sharing. The callers grant the bonuses.
  void ShareLink(const std::string& address, Done callback);
  /// Call this after the service is set up. `mode` is ignored, because the service has only one window for sharing.
  void CallShareLink(const std::string& address, Done callback, int mode = 0);
  /// Never calls the callback.
  void CanShareGetBonus(const Done& = {}) { CanGetShareLastStepBonus = false; }
  void SaveShareGotBonusInfo(Done callback);
  void CanSharePhotoGetBonus(const std::string& photoId, Done callback);
  void SaveSharePhotoGotBonusInfo(const std::string& photoId, Done callback);
  Protocol::SharePassReq GenerateSharePassRequest() const;
  Protocol::SharePhotoReq GenerateSharePhotoRequest(const std::string& photoId) const;
  bool CanGetShareLastStepBonus = false;

  static void ShowFailTips(const std::string& textId);

 private:
  /// Sets up the service if necessary, then calls `then`.
  void CheckFbInit(Callback<void()> then = {});
  void CallFbLogin(const OnFbLoginSucceed& succeed, const OnFbLoginFailed& failed);
  /// Sends a request about the player's account to the service. Calls `take` with null if the request fails, if the
  /// answer can't be read, or if the player has left the account meanwhile.
  void Ask(const std::string& path, Callback<void(const Json&)> take);
  /// Returns true if the request has succeeded. Updates WasCancelled().
  bool CheckAnswer(const SocialAnswer& answer);
  void ScheduleRetry();
  void ReplaceFriends(const std::vector<Json>& people);
  void UpdateLifeList(Ids* list, const Protocol::CommonUserFriendsInfoResponse* told);
  void Settle(Ids* list, const Ids& done);
  Ids FilterKnownFriends(const Ids& ids) const;
  Friends FriendsWithout(const Ids& ids) const;
  Protocol::UserFriendsRequest GenerateUserFriendsRequest(const Ids& ids = {}) const;
  void PostFriendsRequest(const char* operation, const Ids& ids, Done callback);

  std::string _facebookId;
  Asset<Texture> _facePic;
  bool _isLoginFBing = false;
  bool _wasCancelled = false;
  Ids _friendsgiveList, _friendsRequestList;
  int _listRequestNumber = 0;  // number of the last request for the lists; answers to earlier requests are ignored
  bool _isSuccessFBAPILoadFriendsList = false;
};
