/*
 * Fixes the vocabulary of the analytics reports: enums for the choices a report can hold, keys for
 * the properties of the user, and names of events. It has no state and no methods, and its strings
 * are compile-time constants, so other code uses them without an instance. The keys belong in the
 * Json for SensorsDataController::SetProfile, the event names in the first argument of
 * SensorsDataController::TrackEvent. TriggerEventPattern picks a RewardType from the text of a
 * reward's reason. Many strings differ from their constants in wording or word breaks, so look up
 * the string itself before you compare it with a chart.
 */
#pragma once

/// The names that the analytics service uses. Its charts depend on them, so don't correct their spelling.
class SensorsConstant {
 public:
  // The enumerators have no explicit numbers, so they count up from none = 0. Inserting one in the
  // middle shifts those after it: a new entry before click_shop, now 5, would make that 6. If the
  // number is stored or sent anywhere, add new ones at the end.
  enum class PaySource {
    none,
    plus_five,
    buy_lives,
    buy_items,
    buy_facility,
    click_shop,
    click_gifts,
    hawaii_times,
    safebox_coin,
    subline_construct_life
  };
  // Zero means Start here, not a neutral value as in PaySource and VPayFailReason, so a
  // value-initialized result reads as a purchase that has begun.
  enum class PurchaseResult { Start, Success, FailOther, FailActiveRefuse };
  // Splits failures more finely than PurchaseResult, which has just FailOther besides
  // FailActiveRefuse. The numbers don't line up either: ActiveRefuse is 1 here and
  // FailActiveRefuse is 3 there, so map one to the other by name and not with a cast.
  enum class VPayFailReason { None, ActiveRefuse, Net, Other };
  // Stored in one byte. Streams usually print a uint8_t as a character, so cast it to int before
  // writing the number as text.
  enum class E_ComicState : uint8_t { Start, ClickSkip, Complete };
  enum class EActUiClick {
    None,
    SublineConstructLevelIcon,
    SublineConstructActIcon,
    SublineConstructPreviewButton,
    SublineConstructFacUnlockNode,
    SublineConstructFacLockedNode,
    SublineConstructPreviewStartLevel,
    SublineConstructGuideStartLevel,
    SublineConstructProgressbar
  };
  // TriggerEventPattern::GetSensorRewardType returns nine of these. It doesn't return dailyreward,
  // res_mailreward, res_facebookreward, res_Christmasreward or res_safebox, so code that wants one
  // of them has to name it directly.
  enum class RewardType {
    dailyreward,
    taskreward,
    res_tutorialreward,
    res_activereward,
    res_mailreward,
    res_facebookreward,
    res_adreward,
    res_purchase,
    res_rate,
    pvp_leaguereward,
    res_HawaiiTrip,
    res_Christmasreward,
    res_safebox,
    res_updateversionreward
  };

  // ---- Properties of the user.
  static constexpr const char* USER_DEVICE_ID = "deviceID";
  static constexpr const char* USER_FACEBOOK_ID = "facebookID";
  static constexpr const char* USER_FACEBOOK_BIND_DATE = "facebookbinddate";
  static constexpr const char* USER_GAME_VERSION = "game_version";
  static constexpr const char* USER_RES_VERSION = "res_version";
  static constexpr const char* USER_CHANNEL = "channel";
  static constexpr const char* USER_SERVER_TYPE = "server_type";
  static constexpr const char* USER_ABTEST_ID = "abtest_id";
  static constexpr const char* USER_ROLE_ID = "role_id";
  static constexpr const char* USER_ROLE_NAME = "role_name";
  static constexpr const char* USER_LEVEL_VERSION = "level_version";
  static constexpr const char* USER_ROLE_LEVEL = "role_level";
  static constexpr const char* USER_ROLE_REGTIME = "role_regtime";
  static constexpr const char* USER_FIRST_LOGIN = "first_login";
  static constexpr const char* USER_LAST_LOGIN = "last_login";
  static constexpr const char* USER_TOTAL_LOGIN_DAYS = "total_login_days";
  static constexpr const char* USER_DAILY_PAY = "daily_pay";
  static constexpr const char* USER_MAX_DAILY_PAY = "max_daily_pay";
  static constexpr const char* USER_MAX_SINGLE_PAY = "max_single_pay";
  static constexpr const char* USER_TOTAL_PAY = "total_pay";
  static constexpr const char* USER_TOTAL_PAY_DAYS = "total_pay_days";
  static constexpr const char* USER_TOTAL_PAY_TIMES = "total_pay_times";
  static constexpr const char* USER_AVG_PAY = "avg_pay";
  static constexpr const char* USER_MONTHLY_PAY = "monthly_pay";
  static constexpr const char* USER_FIRST_PAY = "first_pay";
  static constexpr const char* USER_FIRST_PAY_TIME = "first_pay_time";
  static constexpr const char* USER_LAST_PAY_TIME = "last_pay_time";
  static constexpr const char* USER_ADVERTISE_ID = "advertise_id";
  static constexpr const char* USER_EMAIL = "email";
  // The AF of these constants is mostly missing from the keys: only "af_channel" and "af_origin"
  // keep it. "af_channel" needs it, because "channel" is already the key of USER_CHANNEL and the
  // two values would otherwise share one property.
  static constexpr const char* USER_AF_ADGROUP = "adgroup";
  static constexpr const char* USER_AF_ADSET = "adset";
  static constexpr const char* USER_AF_CHANNEL = "af_channel";
  static constexpr const char* USER_AF_CAMPAIGN = "campaign";
  static constexpr const char* USER_AF_ORIGINDATA = "af_origin";
  static constexpr const char* USER_AF_MEDIASOURCE = "media_source";
  static constexpr const char* USER_ROLE_ENERGY = "role_energy";
  static constexpr const char* USER_DIAMOND = "diamond";
  static constexpr const char* USER_BLACK_DIAMOND = "black_diamond";
  static constexpr const char* USER_TROPHY = "trophy";
  static constexpr const char* USER_ITEM_60005 = "item_60005";
  static constexpr const char* USER_ITEM_60004 = "item_60004";
  static constexpr const char* USER_ITEM_60010 = "item_60010";
  static constexpr const char* USER_ITEM_HAMMER = "item_hammer";
  static constexpr const char* USER_ITEM_SUPERHAMMER = "item_superhammer";
  static constexpr const char* USER_ITEM_HAND = "item_hand";
  static constexpr const char* USER_NOTIFICATION = "notification";
  static constexpr const char* USER_TOTAL_COST_COINS = "total_cost_coins";
  // A second key beside "total_cost_coins", not another name for it, so code that keeps both up to
  // date must send both. USER_USETROPHYNUM and USER_USETROPHYNUM_INT form the same kind of pair.
  static constexpr const char* USER_TOTAL_COST_COINS_INT = "total_cost_coins_int";
  static constexpr const char* USER_USETROPHYNUM = "usetrophynum";
  static constexpr const char* USER_USETROPHYNUM_INT = "usetrophynum_int";
  static constexpr const char* USER_DAILY_LOGIN_TIMES = "dailylogin_times";
  static constexpr const char* USER_CURRENT_COINS = "currentcoins";
  static constexpr const char* USER_FIREWORKS_TIMES = "FireWorks_times";
  static constexpr const char* USER_FIREWORKS_RANK = "FireWorks_rank";
  static constexpr const char* USER_QUEST_PROCESSING = "processing";
  static constexpr const char* USER_IS_IN_LEVEL = "isinlevel";
  static constexpr const char* USER_AVDI_ID = "avdi_id";

  // ---- Events.
  static constexpr const char* EVENT_LEVEL_START = "LevelStart";
  static constexpr const char* EVENT_LEVEL_QUIT = "LevelQuit";
  static constexpr const char* EVENT_LEVEL_FAIL = "LevelFail";
  static constexpr const char* EVENT_LEVEL_RETRY = "LevelRetry";
  static constexpr const char* EVENT_LEVEL_SUCCESS = "LevelSuccess";
  static constexpr const char* EVENT_LEVEL_NO_MOVES = "LevelNoMoves";
  static constexpr const char* EVENT_RES_USE_ITEM = "ResUseItem";
  static constexpr const char* EVENT_RES_BUY_ITEM = "ResBuyItem";
  static constexpr const char* EVENT_RES_TASK_START = "ResTaskStart";
  static constexpr const char* EVENT_RES_TASK_DONE = "ResTaskDone";
  static constexpr const char* EVENT_RES_BUY_FACILITY = "ResBuyFacility";
  // Unlike "ResBuyFacility", this text has no "Res" at the front, although the constant does. A
  // filter on that prefix misses this event.
  static constexpr const char* EVENT_RES_BUY_ACTIVITY_FACILITY = "BuyActivityFacility";
  static constexpr const char* EVENT_GET_OTHER_COINS = "GetOtherCoins";
  static constexpr const char* EVENT_ACTIVITY_SAFEBOX_FULL = "ActivitySafeboxFull";
  static constexpr const char* EVENT_REWARDGET = "RewardGet";
  static constexpr const char* EVENT_COLOR_ACTIVITY = "ColorActivity";
  // Spelled "Cilck" in the text, so a search for "Click" doesn't find it.
  static constexpr const char* EVENT_ACT_CLICK_UI = "ActivityUICilck";
  // The text says "FireWorks" and not PVP. EVENT_PVP_END adds "_Done" to the same text, so a
  // filter on the exact name finds this event alone, while a filter on the prefix finds both.
  static constexpr const char* EVENT_PVP = "FireWorksActivity";
  static constexpr const char* EVENT_PVP_END = "FireWorksActivity_Done";
  static constexpr const char* EVENT_JOIN_ACT = "join_act";
  static constexpr const char* EVENT_PAY_RECHARGE = "PayRecharge";
  static constexpr const char* EVENT_PLAYER_PURCHASE = "player_purchase";
  static constexpr const char* EVENT_PAY_CHANNEL_VERIFY = "StartChannelVerify";
  static constexpr const char* EVENT_PAY_CHANNEL_VERIFY_RESULT = "ChannelVerifyResult";
  static constexpr const char* EVENT_SYS_PUSHPACK = "sys_pushpack";
  static constexpr const char* EVENT_SYS_PUSHITEM = "sys_pushitem";
  static constexpr const char* EVENT_PLAYER_SHOP = "player_shop";
  static constexpr const char* EVENT_PLAYER_PACK = "player_pack";
  static constexpr const char* EVENT_TUTORIAL = "Tutorial";
  static constexpr const char* EVENT_SCREEN_PLAY = "screenplay";
  static constexpr const char* EVENT_COMIC_STATE = "comic_state";
  static constexpr const char* EVENT_ROLE_LOGIN = "RoleLogin";
  static constexpr const char* EVENT_LOGIN_PLAY = "LoginPlay";
  static constexpr const char* EVENT_MAIN_SCENE = "mainscene";
  static constexpr const char* EVENT_VIDEO_PLAY = "videoplay";
  static constexpr const char* EVENT_PUZZLESCENE_VIDEOGIFT = "puzzlescene_videogift";
  static constexpr const char* EVENT_PLAYER_NOTIRESPONSE = "player_notiresponse";
  static constexpr const char* EVENT_PLAYER_ADRESPONSE = "player_adresponse";
  static constexpr const char* EVENT_RATE = "Rate";
  static constexpr const char* EVENT_SYS_ABNORMAL = "sys_abnormal";
  static constexpr const char* EVENT_NET_TIME_ADJUST = "NetTimeAdjust";
  // The DM of these constants appears in none of their texts.
  static constexpr const char* EVENT_DM_USER_DATA_FETCH_START = "UserDataFetchStart";
  static constexpr const char* EVENT_DM_USER_DATA_FETCH_FINISH_DL = "UserDataFetchFinishDownloading";
  static constexpr const char* EVENT_DM_USER_DATA_FETCH_ERROR = "UserDataFetchError";
  static constexpr const char* EVENT_DM_USER_DATA_FETCH_SUCCESS = "UserDataFetchSuccess";
  static constexpr const char* EVENT_DM_USER_DATA_FETCH_SYNC_STRATEGY_CHOOSE = "UserDataFetchSyncStrategyChoose";
  static constexpr const char* EVENT_DM_QUEST_DATA_INIT = "QuestDataInit";
  // Ends in "Modified" where the constant has MODIFY, while the overwrite events keep "Overwrite"
  // unchanged. The counterpart for quests is EVENT_DM_QUEST_DATA_MODIFY, near the end of the list.
  static constexpr const char* EVENT_DM_REPAIR_DATA_MODIFY = "RepairDataModified";
  static constexpr const char* EVENT_DM_USER_DATA_UPLOAD = "UserDataUpload";
  // One event that covers both kinds of data. It is separate from "QuestDataOverwrite" and
  // "RepairDataOverwrite", so a count of all these overwrites has to add up three events.
  static constexpr const char* EVENT_DM_QUEST_REPAIR_DATA_OVERWRITE = "QuestNRepairDataOverwrite";
  static constexpr const char* EVENT_DM_QUEST_DATA_FIX = "QuestDataFix";
  static constexpr const char* EVENT_SHOW_CHOOSE_DATA = "ShowChooseData";
  static constexpr const char* EVENT_CONFIRM_CHOOSE_DATA = "ConfirmChooseData";
  static constexpr const char* EVENT_FACEBOOK_LOGIN_START = "FacebookLoginStart";
  static constexpr const char* EVENT_FACEBOOK_LOGIN_SUCCESS = "FacebookLoginSuccess";
  static constexpr const char* EVENT_FACEBOOK_LOGIN_FAIL = "FacebookLoginFail";
  static constexpr const char* EVENT_FACEBOOK_LOGOUT = "FacebookLogout";
  static constexpr const char* EVENT_BIND_SOCIAL_ACCOUNT_START = "BindSocialAccountStart";
  static constexpr const char* EVENT_BIND_SOCIAL_ACCOUNT_END = "BindSocialAccountEnd";
  static constexpr const char* EVENT_UNBIND_SOCIAL_ACCOUNT_START = "UnbindSocialAccountStart";
  static constexpr const char* EVENT_UNBIND_SOCIAL_ACCOUNT_END = "UnbindSocialAccountEnd";
  // PACK becomes "Package" in these texts, while "player_pack" and "sys_pushpack" keep the short
  // form.
  static constexpr const char* EVENT_PACK_DL_START = "PackageDownloadStart";
  static constexpr const char* EVENT_PACK_DL_DONE = "PackageDownloadDone";
  static constexpr const char* EVENT_PACK_DL_ERROR = "PackageDownloadError";
  static constexpr const char* EVENT_SILENT_DL_LIST_ADD = "SilentDownloadListAdd";
  static constexpr const char* EVENT_SILENT_DL_START = "SilentDownloadStart";
  static constexpr const char* EVENT_SILENT_DL_DONE = "SilentDownloadDone";
  static constexpr const char* EVENT_SILENT_DL_ERROR = "SilentDownloadError";
  static constexpr const char* EVENT_HOTUPDATE_STATE_CHANGE = "HotUpdateStateChange";
  static constexpr const char* EVENT_HOTUPDATE_EXCEPTION = "HotUpdateException";
  static constexpr const char* EVENT_SYS_BUNDLE = "sys_bundle";
  static constexpr const char* EVENT_DM_QUEST_DATA_MODIFY = "QuestDataModified";
  static constexpr const char* EVENT_DM_QUEST_DATA_OVERWRITE = "QuestDataOverwrite";
  static constexpr const char* EVENT_DM_REPAIR_DATA_OVERWRITE = "RepairDataOverwrite";
  static constexpr const char* EVENT_DM_QUEST_DATA_SAVE = "QuestDataSave";
};
