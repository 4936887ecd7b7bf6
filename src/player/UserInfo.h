#pragma once
#include "player/UserItemData.h"
#include "player/UserPaymentRecord.h"

namespace Protocol {
class ABTestInfo;
class ActivityData;
class ActivityDataCollection;
class ProtoUserData;
}  // namespace Protocol

/// What the server's messages have no field for goes up in Misc2 by its name here, and comes back.
struct MiscData {
  std::string PopGiftPurchasedRecords;     // JSON of the gifts on sale
  std::vector<std::string> GrantedOrders;  // purchases whose goods are in this record, and what comes once
  std::vector<int> ReadLetters;            // likewise letters and their gifts
};

/// The saved player record. Who changes a field calls its Save, or UserInfoManager's SaveData, which also flushes.
/// Times are seconds of the game clock; 0 is "not set".
class UserInfo : public MiscData {
 public:
  static constexpr const char* DefaultUDID = "1";
  static constexpr const char* DefaultLoginId = "dv_";
  static constexpr const char* ACTIVITY_DATA_KEY = "UserInfo__ActivityData";

  UserInfo();
  UserInfo(const UserInfo&) = delete;
  ~UserInfo();
  /// The player's id in the keys of the store.
  PROPERTY std::string Tag() const;
  void InitFromUserData();
  void SaveAllData();
  /// The values in memory stay, but for the live events'.
  void DeleteAllData();

  // ---- Who plays.
  std::string UserName = "Name";
  std::string BirthDate;  // "1990.5"
  std::string LoginId = DefaultLoginId;
  /// The server's name for this player.
  PROPERTY const std::string& UDID() const;
  /// Saves it at once. Another account has not heard yet which letters this record has had.
  void SetUDID(const std::string& value);
  bool IsDefaultUDID() const;
  bool IsNewUser = true;
  int RegTime = 0;
  int BindFBTime = 0;
  int BindAppleTime = 0;
  int LastLoginTime = 0;
  int TotalLoginDays = 0;
  int UserProfileInfoID = 70001;
  std::vector<int> ItemProfileList;
  std::vector<Protocol::ABTestInfo> ABTestInfoList;
  std::vector<int> MailReadList;  // not yet known to the server

  // ---- How far they are.
  /// At most one beyond the last level that this device has.
  PROPERTY int Level() const;
  /// Cuts it likewise and raises AttribEvent, also without a change.
  void SetLevel(int value);
  /// What is saved and uploaded. It is higher while the levels of an update have not arrived.
  PROPERTY int StoredLevel() const;
  std::string Chapter = "CH_Guestroom";
  int Day = 0;
  int FailedTime = 0;  // lost levels since the last won one
  std::optional<std::vector<int>> FinishedTutorial;
  std::vector<std::string> BonusLevelUnlocked;
  std::vector<std::string> BonusLevelFinished;

  // ---- What they hold.
  std::vector<Tessel::Construct::UserItemData> ItemDataList;
  std::vector<Tessel::Construct::UserItemDataRecord> ItemDataRecordList;
  int LifeRecoverStartTime = 0;
  int InfiniteLifeStartTime = 0;
  int InfiniteLifeDuration = 0;
  int InfiniteLifeLeft = INT32_MAX;  // at most, for the clock that tells it can be set
  int InfiniteLifeSeenAt = 0;        // when that was noted, by this phone's up-time; 0 when another phone has begun it

  // ---- Purchases, offers, advertisements and rating.
  /// UserPaymentManager holds it, too, so it is refilled in its place.
  PROPERTY Shared<std::vector<UserPaymentRecord>> PaymentRecordList() const { return _payments; }
  void SetPaymentRecordList(const std::vector<UserPaymentRecord>& value) { *_payments = value; }
  void CheatClearPayment();
  std::vector<std::string> UnhandledOrderId;
  std::string PopGiftTimeRecords;  // JSON of the gifts on sale
  int IntAdLookTimes = 0;
  void AddIntAdLookTimes();
  int CurDayGiftTimes = 0;
  int CurDayCloseGiftTimes = 0;
  int CurDayLiftRewaredTimes = 0;
  int CurDayLookFreeCoinsAdTimes = 0;
  int RateColdEndTime = 0;
  int RateShowTimes = 0;
  bool HasGetRateReward = false;

  // ---- Live events.
  /// None after a server's copy that had none.
  PROPERTY Shared<Protocol::ActivityDataCollection> ActivityData() const;
  /// Puts one event's save in the place of its earlier one, and saves them all.
  void UpdateActivityData(const Protocol::ActivityData& data);
  PROPERTY int PvpCollectCount() const;
  void SetPvpCollectCount(int value);
  PROPERTY int PvpCollectTimes() const;
  void SetPvpCollectTimes(int value);
  void AddPvpCollectCount(int count);
  int GetAvgCollectCount() const;
  int GetTotalCollectCount() const;
  // Of older events; only the server and the scripts set them.
  bool isInActivity = false;
  int startLevel = 0;
  int lastJoinTime = 0;
  int joinTimes = 0;
  int lastEndTime = 0;
  int LastReceivePvpActivityId = 0;
  int PvpRankInFriend = 0;
  int PvpRankInUser = 0;
  bool HasShowPvp = false;
  bool HasShowPvpDes = false;

  // ---- Outside services ask before they start.
  PROPERTY bool WillUseSensorData() const;
  PROPERTY bool WillUseFacebook() const;
  PROPERTY bool WillUseUpSdk() const;
  PROPERTY bool WillUseFirebase() const;
  PROPERTY bool WillUseUpTrace() const;
  PROPERTY bool WillUseAppFlyer() const;

  // ---- The server's copy.
  Protocol::ProtoUserData GenerateProtoData() const;
  /// Saves the whole record, without a flush.
  void OverwriteUserInfo(const Protocol::ProtoUserData& data);
  std::string GenerateMisc2() const;
  void LoadMisc2(const Protocol::ProtoUserData& data);

  /// Those for which there is no operation below.
  void SavePlainFields();
  /// Also when that was noted. Endless lives do so each second.
  void SaveInfiniteLifeLeft();

  // ---- Each field's entry in the store: write it, read it, delete it.
  void SaveUserName();
  void InitUserName();
  void ClearUserName();
  void SaveBirthDate();
  void InitBirthDate();
  void ClearBirthDate();
  void SaveChapter();
  void InitChapter();
  void ClearChapter();
  void SaveDay();
  void InitDay();
  void ClearDay();
  void SaveLifeRecoverStartTime();
  void InitLifeRecoverStartTime();
  void ClearLifeRecoverStartTime();
  void SaveItemDataList();
  void InitItemDataList();
  void ClearItemDataList();
  void SaveItemDataRecordList();
  void InitItemDataRecordList();
  void ClearItemDataRecordList();
  void SaveLevel();
  void InitLevel();
  void ClearLevel();
  void SaveLoginId();
  void InitLoginId();
  void ClearLoginId();
  void SaveUDID();
  void InitUDID();
  void ClearUDID();
  void SaveIsNewUser();
  void InitIsNewUser();
  void ClearIsNewUser();
  void SaveFailedTime();
  void InitFailedTime();
  void ClearFailedTime();
  void SaveMailReadList();
  void InitMailReadList();
  void ClearMailReadList();
  void SaveFinishedTutorial();
  void InitFinishedTutorial();
  void ClearFinishedTutorial();
  void SaveABTestInfoList();
  void InitABTestInfoList();
  void ClearABTestInfoList();
  void SaveBonusLevelUnlocked();
  void InitBonusLevelUnlocked();
  void ClearBonusLevelUnlocked();
  void SaveBonusLevelFinished();
  void InitBonusLevelFinished();
  void ClearBonusLevelFinished();
  void SaveInfiniteLifeStartTime();
  void InitInfiniteLifeStartTime();
  void ClearInfiniteLifeStartTime();
  void SaveInfiniteLifeDuration();
  void InitInfiniteLifeDuration();
  void ClearInfiniteLifeDuration();
  void SavePaymentRecordList();
  void InitPaymentRecordList();
  void ClearPaymentRecordList();
  void SaveisInActivity();
  void InitisInActivity();
  void ClearisInActivity();
  void SavestartLevel();
  void InitstartLevel();
  void ClearstartLevel();
  void SavelastJoinTime();
  void InitlastJoinTime();
  void ClearlastJoinTime();
  void SavejoinTimes();
  void InitjoinTimes();
  void ClearjoinTimes();
  void SavelastEndTime();
  void InitlastEndTime();
  void ClearlastEndTime();
  void SaveLastReceivePvpActivityId();
  void InitLastReceivePvpActivityId();
  void ClearLastReceivePvpActivityId();
  void SavePvpRankInFriend();
  void InitPvpRankInFriend();
  void ClearPvpRankInFriend();
  void SavePvpRankInUser();
  void InitPvpRankInUser();
  void ClearPvpRankInUser();
  void SaveHasShowPvp();
  void InitHasShowPvp();
  void ClearHasShowPvp();
  void SaveHasShowPvpDes();
  void InitHasShowPvpDes();
  void ClearHasShowPvpDes();
  void SaveActivityData();
  void InitActivityData();
  void DeleteActivityData();
  void SaveAdLookTimes();
  void InitAdLookTimes();
  void DeleteAdLookTimes();
  void SaveRegTime();
  void InitRegTime();
  void DeleteRegTime();
  void SaveBindFBTime();
  void InitBindFBTime();
  void ClearBindFBTime();
  void SaveBindAppleTime();
  void InitBindAppleTime();
  void ClearBindAppleTime();
  void SaveRateColdEndTime();
  void InitRateColdEndTime();
  void ClearRateColdEndTime();
  void SaveRateShowTimes();
  void InitRateShowTimes();
  void ClearRateShowTimes();
  void SaveHasGetRateReward();
  void InitHasGetRateReward();
  void ClearHasGetRateReward();
  void SaveLastLoginTime();
  void InitLastLoginTime();
  void ClearLastLoginTime();
  void SaveTotalLoginDays();
  void InitTotalLoginDays();
  void ClearTotalLoginDays();
  void SaveCurDayGiftTimes();
  void InitCurDayGiftTimes();
  void ClearCurDayGiftTimes();
  void SaveCurDayCloseGiftTimes();
  void InitCurDayCloseGiftTimes();
  void ClearCurDayCloseGiftTimes();
  void SaveCurDayLiftRewaredTimes();
  void InitCurDayLiftRewaredTimes();
  void ClearCurDayLiftRewaredTimes();
  void SaveCurDayLookFreeCoinsAdTimes();
  void InitCurDayLookFreeCoinsAdTimes();
  void ClearCurDayLookFreeCoinsAdTimes();
  void SavePopGiftTimeRecords();
  void InitPopGiftTimeRecords();
  void ClearPopGiftTimeRecords();
  void SavePopGiftPurchasedRecords();
  void InitPopGiftPurchasedRecords();
  void ClearPopGiftPurchasedRecords();
  void SaveProfileInfoID();
  void InitProfileInfoID();
  void ClearProfileInfoID();
  void SaveItemProfileList();
  void InitItemProfileList();
  void ClearItemProfileList();

 private:
  void MoveToLevel(int storedLevel);
  void TakeCounters(const Protocol::ProtoUserData& data);
  void TakeOlderEvents(const Protocol::ProtoUserData& data);
  void TakeLists(const Protocol::ProtoUserData& data);

  const Shared<std::vector<UserPaymentRecord>> _payments = std::make_shared<std::vector<UserPaymentRecord>>();
  int _level = 1;
  std::string _udid = DefaultUDID;
  Shared<Protocol::ActivityDataCollection> _activityData;
};
