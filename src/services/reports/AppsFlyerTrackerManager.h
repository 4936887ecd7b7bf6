#pragma once
#include "services/reports/AnalysisConstant.h"

/// Creates the events for the ad attribution service, which finds out which ad led a player to install the game. This
/// edition doesn't send them, but a script can override TrackEvent() to receive them.
class AppsFlyerTrackerManager {
 public:
  static constexpr const char* AFPriceEventPrefix = "af_price";

  /// Does nothing, but scripts can override it.
  static void TrackEvent(const std::string& key, const Table<std::string, std::string>& dic = {});
  /// Does nothing.
  static void TrackAFPayment(const std::string& productID, float payAmount);
  static void TrackAFPrice(const std::string& actualProductId);

  static void TrackAFClickIconEnterApp();
  static void TrackAFGameDuration(int activeSeconds);
  static void TrackAFLoginType(AnalysisConstant::ELoginType loginType);
  static void TrackAFClickInteractionIcon(AnalysisConstant::EInteractionIcon interactionIcon);
  static void TrackAFUserGuide(int finishedId);
  static void TrackAFPlotScheduleStart(const std::string& questId);
  static void TrackAFPlotScheduleEnd(const std::string& questId);
  static void TrackAFEnterShop(AnalysisConstant::EShopSource source);
  static void TrackAFExceptionEnterShop(float quitTime);
  static void TrackAFClickToPay(const std::string& itemID);
  static void TrackAFPaySuccess(const std::string& productID, const std::string& orderID, int coin1Number,
                                int coin2Number);
  static void TrackAFLoginSuccessUserInfo();
  static void TrackAFFurnitureChange(const std::string& itemID, bool isChange);
  static void TrackAFLevelGameStart(int coinNumber, AnalysisConstant::ECoinType coinType);
  static void TrackAFLevelGameEnd(float gameDuration, int earnCoinNumber, int costCoinNumber,
                                  AnalysisConstant::EGameResult gameResult, int gameScore, bool isFirstPlayLevel,
                                  bool isUseProp);
  static void TrackAFCurrencyChange(const std::string& triggerEvent, AnalysisConstant::ECoinType coinType,
                                    int moneyDelta, int money, bool isReduce);
  static void TrackAFItemChange(const std::string& triggerEvent, int itemID, int itemDelta, int itemCount,
                                bool isReduce);
  static void TrackAFEventGetLife(const std::string& triggerEvent, int lifeDelta, bool isReduce);
  static void TrackAFVideoAdsClick(int adEntranceSource, bool isAdsReady, int buttonState);
  static void TrackAFVideoAdsShow(int adEntranceSource, bool isAdsReady, const std::string& noAdsReason,
                                  int buttonState);
  /// Reports nothing.
  static void TrackAFBannerAdsShow(int adEntranceSource, bool isAdsReady, const std::string& noAdsReason);

  /// Reports the highest milestone below the new level, if it wasn't reported yet. Marks it and all lower milestones as
  /// reported.
  static void IncreaseLevel(int level);
  // Events of the milestones. Each is sent after a certain level, even if the player hasn't done what its name says.
  static void TrackAFLevel01();
  static void TrackAFPorch1_1();
  static void TrackAFDailySign();
  static void TrackAFLivingRoom2_1();
  static void TrackAFTutorial();
  static void TrackAFLivingRoom2_2();
  static void TrackAFLivingRoom2_3();
  static void TrackAFLivingRoom2_4();
  static void TrackAFKitchen3_1();
  static void TrackAFKitchen3_2();
  static void TrackAFKitchen3_3();
  static void TrackAFKitchen3_4();
  static void TrackAFKitchen3_5();
  static void TrackAFKitchen3_6();
};
