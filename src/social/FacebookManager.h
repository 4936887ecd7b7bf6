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

/// The social service: who the player is there, and his friends, with whom he shares lives. No operation here adds or
/// takes a life.
class FacebookManager : public SimpleSingleton<FacebookManager> {
 public:
  using Ids = std::vector<std::string>;
  using Done = Callback<void(bool)>;

  struct FacebookFriendInfo {
    std::string FriendName;
    std::string FriendId;  // with the prefix of login ids
    std::string FriendPictureUrl;
    int FriendLevel = 0;        // until it is known
    bool IsLevelKnown = false;  // the server has told it, or that he does not play
    Asset<Texture> FriendPicture;
  };
  using Friends = Table<std::string, Shared<FacebookFriendInfo>>;  // by FriendId

  void Init() override;

  // ---- Signing in.
  using OnFbLoginSucceed = Callback<void(const SocialToken&)>;
  using OnFbLoginFailed = Callback<void(bool isCancel, const std::string& errorInfo)>;
  inline static const std::vector<std::string> PERMISSIONS = {"public_profile", "email", "user_friends"};
  void FbInit();
  PROPERTY bool IsLoginFBSDK() const { return Social::Token().has_value(); }
  /// What he has agreed to ends after some weeks, and then the service tells nothing of his friends.
  PROPERTY bool IsSignInGood() const;
  /// Asks nothing while that is so.
  void FbLogin(OnFbLoginSucceed succeed, OnFbLoginFailed failed);
  /// Whether he has agreed to all of PERMISSIONS.
  bool CheckTokenPermissions() const;
  void FbLogout();
  PROPERTY bool IsLoginFBing() const { return _isLoginFBing; }
  /// He has closed the service's last window himself, which is no failure to tell him of.
  PROPERTY bool WasCancelled() const { return _wasCancelled; }

  // ---- The player himself.
  /// Without the prefix. After a start the save's login id tells it.
  PROPERTY std::string FacebookId() const;
  void SetFacebookId(const std::string& value) { _facebookId = value; }
  PROPERTY Asset<Texture> FacePic();
  void SetFacePic(Asset<Texture> value);
  Asset<Texture> LoadLocalFBPic();
  void GetUserInfo();
  void GetUserPicture();
  /// Also on the device, where the next to play may be somebody else.
  void ForgetPlayer();
  /// The bonus for connecting is still to be had.
  PROPERTY bool CanGetBonus() const { return RewardId.empty(); }
  /// His save has got it, with whichever account.
  PROPERTY bool HadBonus() const;
  /// He has earned it with the account that he is in, and his save has not got it yet, here or on another phone. A kill
  /// does not change that.
  PROPERTY bool IsBonusDue() const;
  /// False once he gets it.
  void SetIsBonusDue(bool value);
  std::string FaceId;
  std::string FaceName;
  std::string FaceEmail;
  std::string RewardId;  // the account for which the bonus for connecting was taken

  // ---- Friends.
  void LoadAllFriendsData();
  void ClearFriendsData();
  /// Friends' lives and levels, from the game's own server.
  void AskForNews();
  /// What their service has not told yet, of them and himself. Both ask again by themselves until they are answered.
  void TryLoadFriendsDataAgain();
  /// Their list has come, though it may be empty.
  PROPERTY bool HasReadFriends() const { return _isSuccessFBAPILoadFriendsList; }
  void GetFbFriends(Done onFinish = {});
  void GetFriendsPictureAndLevelData(Done onFinish = {});
  void GetFriendsPicture(const Ids& ids, Callback<void()> callback);
  void GetFriendsLevel(const Ids& ids, Callback<void()> callback);
  void UpdateFriendsLevelInfo(const Protocol::CommonUserFriendsInfoResponse& answer);
  /// A copy of the table; the friends in it are the same.
  Friends GetDictFBFriendInfos() const { return DictFacebookFriendInfos; }
  Shared<FacebookFriendInfo> GetInfoByFacebookId(const std::string& friendId) const;
  Asset<Texture> GetPictureByFacebookId(const std::string& friendId) const;
  std::string GetNameByFacebookId(const std::string& friendId) const;
  /// False when the service has failed, or he has closed its window.
  void FbAppRequest(Done callback = {});
  Friends DictFacebookFriendInfos;

  // ---- Lives. Each friend can be given one and asked for one a day.
  void LoadFriendsSendAndRequestData();
  /// The callback hears false with the first list and true with the second; without a network false alone. What was
  /// known stays until an answer takes its place.
  void LoadFriendsgiveAndAskLifeList(Done callback);
  /// Tells the panels of both lists, once they are there.
  void CheckLoadFinish(bool finish);
  void OnFriendSendAndAskListLoadFinish();
  /// Who gave the player a life, and who asks him for one; with checkFbInfo only known friends.
  Ids GetFriendsgiveList(bool checkFbInfo) const;
  Ids GetFriendsRequestList(bool checkFbInfo) const;
  void GiveFriendsLife(const Ids& ids, Done callback);
  void AskFriendsForLife(const Ids& ids, Done callback);
  void AcceptFriendsLife(const Ids& ids, Done callback);
  /// Notes for today that it has been done.
  void SaveGiveFriendsLifeList(const Ids& ids);
  void SaveAskFriendsForLifeList(const Ids& ids);
  Friends GetFbFriendsCanSendLife() const;
  Friends GetFbFriendsCanAskLife() const;
  Ids GetFbFriendsListCanSendLife() const;
  Ids GetFbFriendsListCanAskLife() const;
  Ids GetFbFrinedsListHasSend() const;
  Ids GetFbFriendsListHasAskLife() const;
  void ClearSentAndAskedInfo();

  // ---- Sharing. Nothing here grants the bonus.
  void ShareLink(const std::string& address, Done callback);
  /// The service is set up. It has one window for all modes.
  void CallShareLink(const std::string& address, Done callback, int mode = 0);
  /// Calls nobody back.
  void CanShareGetBonus(const Done& = {}) { CanGetShareLastStepBonus = false; }
  void SaveShareGotBonusInfo(Done callback);
  void CanSharePhotoGetBonus(const std::string& photoId, Done callback);
  void SaveSharePhotoGotBonusInfo(const std::string& photoId, Done callback);
  Protocol::SharePassReq GenerateSharePassRequest() const;
  Protocol::SharePhotoReq GenerateSharePhotoRequest(const std::string& photoId) const;
  bool CanGetShareLastStepBonus = false;

  static void ShowFailTips(const std::string& textId);

 private:
  void CheckFbInit(Callback<void()> then = {});
  void CallFbLogin(const OnFbLoginSucceed& succeed, const OnFbLoginFailed& failed);
  /// Asks the service about the player's account. He gets null when it has failed or cannot be understood, and when the
  /// player has left that account meanwhile.
  void Ask(const std::string& path, Callback<void(const Json&)> take);
  bool HasEndedWell(const SocialAnswer& answer);
  void AskAgainLater();
  void ReadFriends(const std::vector<Json>& people);
  void TakeList(Ids* list, const Protocol::CommonUserFriendsInfoResponse* told);
  void Settle(Ids* list, const Ids& done);
  Ids Known(const Ids& ids) const;
  Friends FriendsWithout(const Ids& ids) const;
  Protocol::UserFriendsRequest GenerateUserFriendsRequest(const Ids& ids = {}) const;
  void AskAbout(const char* operation, const Ids& ids, Done callback);

  std::string _facebookId;
  Asset<Texture> _facePic;
  bool _isLoginFBing = false;
  bool _wasCancelled = false;
  Ids _friendsgiveList, _friendsRequestList;
  int _listsAsked = 0;  // only the answers to the last question count
  bool _isSuccessFBAPILoadFriendsList = false;
};
