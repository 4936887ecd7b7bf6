#pragma once
#include "services/reports/AppsFlyerTrackerManager.h"
#include "services/reports/UPTraceAnalysisManager.h"

/// Sends each report to two services: analytics (UPTraceAnalysisManager) and ad attribution (AppsFlyerTrackerManager).
class Trackers {
  using UP = UPTraceAnalysisManager;
  using AF = AppsFlyerTrackerManager;
  using Text = const std::string&;
  using Coin = AnalysisConstant::ECoinType;

 public:
  static void ClickIconEnterApp() { Tell(UP::TrackClickIconEnterApp, AF::TrackAFClickIconEnterApp); }
  static void GameDuration(int seconds) { Tell(UP::TrackGameDuration, AF::TrackAFGameDuration, seconds); }
  static void LoginType(AnalysisConstant::ELoginType type) { Tell(UP::TrackLoginType, AF::TrackAFLoginType, type); }
  static void LoginSuccessUserInfo() { Tell(UP::TrackLoginSuccessUserInfo, AF::TrackAFLoginSuccessUserInfo); }
  static void ClickInteractionIcon(AnalysisConstant::EInteractionIcon icon) {
    Tell(UP::TrackClickInteractionIcon, AF::TrackAFClickInteractionIcon, icon);
  }
  static void UserGuide(int guideID) { Tell(UP::TrackUserGuide, AF::TrackAFUserGuide, guideID); }
  static void PlotScheduleStart(Text plotID) { Tell(UP::TrackPlotScheduleStart, AF::TrackAFPlotScheduleStart, plotID); }
  static void PlotScheduleEnd(Text plotID) { Tell(UP::TrackPlotScheduleEnd, AF::TrackAFPlotScheduleEnd, plotID); }
  static void FurnitureChange(Text itemID, bool isChange) {
    Tell(UP::TrackFurnitureChange, AF::TrackAFFurnitureChange, itemID, isChange);
  }

  static void EnterShop(AnalysisConstant::EShopSource source) {
    Tell(UP::TrackEnterShop, AF::TrackAFEnterShop, source);
  }
  static void ExceptionEnterShop(float quitTime) {
    Tell(UP::TrackExceptionEnterShop, AF::TrackAFExceptionEnterShop, quitTime);
  }
  static void ClickToPay(Text itemID) { Tell(UP::TrackClickToPay, AF::TrackAFClickToPay, itemID); }
  static void PaySuccess(Text productID, Text orderID, int coin1Number, int coin2Number) {
    Tell(UP::TrackPaySuccess, AF::TrackAFPaySuccess, productID, orderID, coin1Number, coin2Number);
  }

  static void LevelGameStart(int coinNumber, Coin coinType) {
    Tell(UP::TrackLevelGameStart, AF::TrackAFLevelGameStart, coinNumber, coinType);
  }
  static void LevelGameEnd(float gameDuration, int earnCoinNumber, int costCoinNumber,
                           AnalysisConstant::EGameResult gameResult, int gameScore, bool isFirstPlayLevel,
                           bool isUseProp) {
    Tell(UP::TrackLevelGameEnd, AF::TrackAFLevelGameEnd, gameDuration, earnCoinNumber, costCoinNumber, gameResult,
         gameScore, isFirstPlayLevel, isUseProp);
  }

  static void CurrencyChange(Text triggerEvent, Coin coinType, int moneyDelta, int money, bool isReduce) {
    Tell(UP::TrackCurrencyChange, AF::TrackAFCurrencyChange, triggerEvent, coinType, moneyDelta, money, isReduce);
  }
  static void ItemChange(Text triggerEvent, int itemID, int itemDelta, int itemCount, bool isReduce) {
    Tell(UP::TrackItemChange, AF::TrackAFItemChange, triggerEvent, itemID, itemDelta, itemCount, isReduce);
  }
  static void EventGetLife(Text triggerEvent, int lifeDelta, bool isReduce) {
    Tell(UP::TrackEventGetLife, AF::TrackAFEventGetLife, triggerEvent, lifeDelta, isReduce);
  }

  static void VideoAdsClick(int adEntranceSource, bool isAdsReady, int buttonState) {
    Tell(UP::TrackVideoAdsClick, AF::TrackAFVideoAdsClick, adEntranceSource, isAdsReady, buttonState);
  }
  static void VideoAdsShow(int adEntranceSource, bool isAdsReady, Text noAdsReason, int buttonState) {
    Tell(UP::TrackVideoAdsShow, AF::TrackAFVideoAdsShow, adEntranceSource, isAdsReady, noAdsReason, buttonState);
  }
  static void BannerAdsShow(int adEntranceSource, bool isAdsReady, Text noAdsReason) {
    Tell(UP::TrackBannerAdsShow, AF::TrackAFBannerAdsShow, adEntranceSource, isAdsReady, noAdsReason);
  }

 private:
  template <class... A>
  static void Tell(void (*first)(A...), void (*second)(A...), std::type_identity_t<A>... values) {
    first(values...);
    second(values...);
  }
};
