#pragma once

/// Codes and values that UPTraceAnalysisManager and AppsFlyerTrackerManager both use.
class AnalysisConstant {
 public:
  enum class EShopSource {
    None,
    ConstructClickCoin,
    LevelBuyItem,
    ClickShowMore,
    PropNotEnough,
    Repair,
    Bankrupt,
    Sale,
    BuyLife
  };
  enum class ETriggerGameEvent { None, LevelUp, TutorialAddLife, ReceiveFriendsLife, BuyLife, LevelStartCostLife };
  enum class ECoinType { Coin = 1, Trophy };
  enum class EGameResult { ExceptionQuit = -1, Fail, Success };
  enum class ELoginType { FaceBook, Tourist, Apple };
  enum class EAdsEntrance { None, Main };
  enum class EInteractionIcon {
    None = -1,
    MoreLives,
    Shop,
    WinTrophyTip,
    Settings,
    Memory,
    DailyTask,
    Level,
    ColorfulNight,
    SpecialOffer,
    GlobalOffer,
    RegionalOffer,
    FaceBookLife,
    Mail,
    AdvertiseFreeCoin,
    RocketLeague,
    Halloween,
    Chrismas,
    NewYear,
    LunarFestival
  };

  /// The short codes of the reported events.
  struct AnalysisKeyField {
    static constexpr const char* KEY_EnterApp = "T01";
    static constexpr const char* KEY_GameTime = "T02";
    static constexpr const char* KEY_EnterShop = "T0C";
    static constexpr const char* KEY_ExceptionEnterShop = "T0C1";
    static constexpr const char* KEY_EnterPay = "T0D";
    static constexpr const char* KEY_Login = "T03";
    static constexpr const char* KEY_PaySuccess = "T0E";
    static constexpr const char* KEY_LoginSuccess = "T0F";
    static constexpr const char* KEY_ClickInteractionItem = "T06";
    static constexpr const char* KEY_LevelStart = "T08";
    static constexpr const char* KEY_LevelEnd = "T09";
    static constexpr const char* KEY_UserGuide = "T0A";
    static constexpr const char* KEY_PlotScheduleStart = "T0A1";
    static constexpr const char* KEY_PlotScheduleEnd = "T0A2";
    static constexpr const char* KEY_ClickAdsVideo = "T0O";
    static constexpr const char* KEY_ShowAdsVideo = "T0R";
    static constexpr const char* KEY_ShowBannerAds = "T0S";
    static constexpr const char* KEY_CoinChange = "T0G";
    static constexpr const char* KEY_ItemChange = "T0H";
    static constexpr const char* KEY_FurnitureChange = "T0H1";
    static constexpr const char* KEY_LifeChange = "T0P";
  };

  // The player's values. They are empty or 0 if there is no player yet, because reports may be sent while the save is
  // being loaded.
  PROPERTY static std::string PlayerID();
  PROPERTY static int Level();
  /// Returns how many levels the player has lost since the last win.
  PROPERTY static int FailedTime();
  PROPERTY static int Gold();
  PROPERTY static int LifeCount();

  static ETriggerGameEvent GetETriggerGameEvent(const std::string& lifeTriggerEvent);
  static void SetDictData(Table<std::string, std::string>& dict, const std::string& key, bool value);
  /// Returns the ids of all repairs that have a record, each followed by "__".
  static std::string GetRepairInfoList();
  static std::string GetLevelMode();
  /// Returns the number of the current level within its game mode.
  static int GetLevelModeLevel();

  static inline std::string DefaultValue = "0";  // for keys that the service expects, but for which there is no value
  static inline EShopSource EnterShopPanelSource = EShopSource::None;
  static inline bool IsInPuzzleGameLevel = false;

  // Settings of the build.
  PROPERTY static std::string UPTRACE_PRODUCE_ID_CafeBazaar();
  PROPERTY static std::string UPTRACE_PRODUCE_ID_IOS();
  PROPERTY static std::string UPTRACE_CHANNEL_ID();
  PROPERTY static std::string APPSFLYER_DEV_KEY();
};
