/*
 * Offers one static method for each report, so game code makes a single call and both services get
 * the same values. Each method hands its two targets and its arguments to TrackInBoth, which calls
 * the analytics target first and the attribution target second. The class keeps no state and
 * checks no values; what the caller passes is what both services receive. A new report needs a
 * function with the same parameter list in both managers.
 */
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
  static void ClickIconEnterApp() { TrackInBoth(UP::TrackClickIconEnterApp, AF::TrackAFClickIconEnterApp); }
  // TraceAppDuration calls this when the game leaves the foreground, with whole seconds since the
  // last such report.
  static void GameDuration(int seconds) { TrackInBoth(UP::TrackGameDuration, AF::TrackAFGameDuration, seconds); }
  static void LoginType(AnalysisConstant::ELoginType type) {
    TrackInBoth(UP::TrackLoginType, AF::TrackAFLoginType, type);
  }
  static void LoginSuccessUserInfo() { TrackInBoth(UP::TrackLoginSuccessUserInfo, AF::TrackAFLoginSuccessUserInfo); }
  static void ClickInteractionIcon(AnalysisConstant::EInteractionIcon icon) {
    TrackInBoth(UP::TrackClickInteractionIcon, AF::TrackAFClickInteractionIcon, icon);
  }
  static void UserGuide(int finishedId) { TrackInBoth(UP::TrackUserGuide, AF::TrackAFUserGuide, finishedId); }
  static void PlotScheduleStart(Text questId) {
    TrackInBoth(UP::TrackPlotScheduleStart, AF::TrackAFPlotScheduleStart, questId);
  }
  static void PlotScheduleEnd(Text questId) {
    TrackInBoth(UP::TrackPlotScheduleEnd, AF::TrackAFPlotScheduleEnd, questId);
  }
  static void FurnitureChange(Text itemID, bool isChange) {
    TrackInBoth(UP::TrackFurnitureChange, AF::TrackAFFurnitureChange, itemID, isChange);
  }

  static void EnterShop(AnalysisConstant::EShopSource source) {
    TrackInBoth(UP::TrackEnterShop, AF::TrackAFEnterShop, source);
  }
  static void ExceptionEnterShop(float quitTime) {
    TrackInBoth(UP::TrackExceptionEnterShop, AF::TrackAFExceptionEnterShop, quitTime);
  }
  static void ClickToPay(Text itemID) { TrackInBoth(UP::TrackClickToPay, AF::TrackAFClickToPay, itemID); }
  // The two coin numbers are both int, so the compiler accepts them in the wrong order. Keep the
  // order the same here and in both targets.
  static void PaySuccess(Text productID, Text orderID, int coin1Number, int coin2Number) {
    TrackInBoth(UP::TrackPaySuccess, AF::TrackAFPaySuccess, productID, orderID, coin1Number, coin2Number);
  }

  static void LevelGameStart(int coinNumber, Coin coinType) {
    TrackInBoth(UP::TrackLevelGameStart, AF::TrackAFLevelGameStart, coinNumber, coinType);
  }
  static void LevelGameEnd(float gameDuration, int earnCoinNumber, int costCoinNumber,
                           AnalysisConstant::EGameResult gameResult, int gameScore, bool isFirstPlayLevel,
                           bool isUseProp) {
    TrackInBoth(UP::TrackLevelGameEnd, AF::TrackAFLevelGameEnd, gameDuration, earnCoinNumber, costCoinNumber,
                gameResult, gameScore, isFirstPlayLevel, isUseProp);
  }

  // `moneyDelta` comes before `money`, and both are int. The direction of the change travels
  // separately in `isReduce`.
  static void CurrencyChange(Text triggerEvent, Coin coinType, int moneyDelta, int money, bool isReduce) {
    TrackInBoth(UP::TrackCurrencyChange, AF::TrackAFCurrencyChange, triggerEvent, coinType, moneyDelta, money,
                isReduce);
  }
  static void ItemChange(Text triggerEvent, int itemID, int itemDelta, int itemCount, bool isReduce) {
    TrackInBoth(UP::TrackItemChange, AF::TrackAFItemChange, triggerEvent, itemID, itemDelta, itemCount, isReduce);
  }
  static void EventGetLife(Text triggerEvent, int lifeDelta, bool isReduce) {
    TrackInBoth(UP::TrackEventGetLife, AF::TrackAFEventGetLife, triggerEvent, lifeDelta, isReduce);
  }

  static void VideoAdsClick(int adEntranceSource, bool isAdsReady, int buttonState) {
    TrackInBoth(UP::TrackVideoAdsClick, AF::TrackAFVideoAdsClick, adEntranceSource, isAdsReady, buttonState);
  }
  // `noAdsReason` stands before `buttonState`, so the arguments of VideoAdsClick can't simply be
  // extended at the end.
  static void VideoAdsShow(int adEntranceSource, bool isAdsReady, Text noAdsReason, int buttonState) {
    TrackInBoth(UP::TrackVideoAdsShow, AF::TrackAFVideoAdsShow, adEntranceSource, isAdsReady, noAdsReason, buttonState);
  }
  static void BannerAdsShow(int adEntranceSource, bool isAdsReady, Text noAdsReason) {
    TrackInBoth(UP::TrackBannerAdsShow, AF::TrackAFBannerAdsShow, adEntranceSource, isAdsReady, noAdsReason);
  }

 private:
  // A is deduced from the two function pointers alone, because std::type_identity_t keeps `values`
  // out of the deduction. Both functions must therefore have identical parameter types, or the
  // call doesn't compile. The values then convert to those types: for a `const std::string&`
  // parameter, a string is passed by reference and not copied.
  template <class... A>
  static void TrackInBoth(void (*first)(A...), void (*second)(A...), std::type_identity_t<A>... values) {
    // The values are passed on without being moved, because the second call still needs them.
    first(values...);
    second(values...);
  }
};
