#pragma once

/// The addresses of the servers, and the paths of the requests. Every base address ends with "/".
class IpConfig {
 public:
  static std::string CombineUrl(const std::string& opName, bool isPayMethod);
  /// Returns the path for the name of a request message: "getactivitystate" for "GetActivityStateRequest".
  static std::string GetRequestRoutine(const std::string& questName);
  /// Uses this server for the game, for payments and for content, which is below "files/". If the address is empty, the
  /// servers in the config sheet and in the settings are used again.
  static void UseServer(const std::string& address);

  PROPERTY static std::string RELEASE_SERVER_ADDRESS_GAME();
  PROPERTY static std::string RELEASE_SERVER_ADDRESS_PAY();
  PROPERTY static std::string RELEASE_CDN_ROOT();
  /// The address of the content server. It comes from the config sheet, unless UseServer() has set another server.
  PROPERTY static std::string CDN_ROOT();

  static constexpr const char* OUT_TEST_SERVER_ADDRESS_GAME = "http://tessel.test:8420/";
  static constexpr const char* OUT_TEST_SERVER_ADDRESS_PAY = "http://tessel.test:8421/";
  static constexpr const char* LOCAL_TEST_SERVER_ADDRESS_GAME = "http://127.0.0.1:8420/";
  static constexpr const char* PELLAM_TEST_SERVER_ADDRESS_GAME = "http://pellam.test:8420/";

  // Keep the exact spelling, including errors: the servers use the same names.
  static constexpr const char* OpFetchUserData = "fetchUserData";
  static constexpr const char* OpSaveUserData = "saveUserData";
  static constexpr const char* OpBindSocialAccount = "bindUserData";
  static constexpr const char* OpUnbindSocialAccount = "untieUserData";
  static constexpr const char* OpFetchMail = "fetchMail";
  static constexpr const char* OpSendUserQuestion = "sendUserQuestion";
  static constexpr const char* OpSaveDailyReward = "saveDailyReward";
  static constexpr const char* OpGetGeneralSettings = "getGeneralsettings";
  static constexpr const char* OpCheckGameVersion = "checkgameversion";
  static constexpr const char* OpGetServerUTCTime = "getserverutctime";
  static constexpr const char* OpPaymentCallback = "paymentCallback";
  static constexpr const char* OpGetFriendsLevel = "getFriendsLevel";
  static constexpr const char* OpGetFriendsgiveList = "getFriendsgiveList";
  static constexpr const char* OpGetFriendsRequestList = "getFriendsRequestList";
  static constexpr const char* OpGiveFriendsLife = "giveFriendsLife";
  static constexpr const char* OpAskFriendsForLife = "askFriendsForLife";
  static constexpr const char* OpAcceptFriendsLife = "acceptFriendsLife";
  static constexpr const char* OpGetSharePhotoBonus = "getSharePhotoBonus";
  static constexpr const char* OpSetSharaPhotoBonus = "setSharaPhotoBonus";
  static constexpr const char* OpSetSharePassBonus = "setSharePassBonus";
  static constexpr const char* OpLeagueUpdateScore = "updateleaguescore";
  static constexpr const char* OpLeagueGetData = "getleaguedata";
  static constexpr const char* OpLeagueGetReward = "getleaguereward";
  static constexpr const char* OpRecycleCoin = "recycleactivitytoken";
  static constexpr const char* OpDeleteAccount = "deleteUserData";
  static constexpr const char* OpVerifyLogin = "verifyLogin";
  static constexpr const char* OpGetSharePassBonus = "getSharePassBonus";
  static constexpr const char* OpPvpInfoRequest = "PvpInfoRequest";
  static constexpr const char* OpPvpAddScore = "pvpAddScore";
  static constexpr const char* OpPvpRankUsers = "getPvpLigaRankList";
  static constexpr const char* OpPvpRankFriends = "getPvpFriendRankList";
  static constexpr const char* OpPvpGetReward = "PvpReward";
  static constexpr const char* OpEnsureReward = "PvpEnsureGetReward";
  static constexpr const char* OpSaveCheatInfo = "saveCheatInfo";

 private:
  static inline const std::vector<std::string> RequestEnds = {"Request", "Req"};
  static inline std::string _server;
};
