#pragma once
#include "services/reports/AnalysisConstant.h"

/// Sends reports to the second analytics service; SensorsAnalysisManager uses the first one. Each report has a short
/// code. The first report also starts the service.
class UPTraceAnalysisManager {
 public:
  static void GuestLogin();
  static void FBLogin(const std::string& openId);
  static void TrackPaymentForAndroid(const std::string& iabPurchaseOriginalJson,
                                     const std::string& iabPurchaseSignature);
  static void TrackPaymentForIos(const std::string& receiptDataString);
  static std::string GetAnalysisId();

  static void TrackClickIconEnterApp();
  static void TrackGameDuration(int activeSeconds);
  static void TrackLoginType(AnalysisConstant::ELoginType loginType);
  static void TrackClickInteractionIcon(AnalysisConstant::EInteractionIcon interactionIcon);
  static void TrackUserGuide(int finishedId);
  static void TrackPlotScheduleStart(const std::string& questId);
  static void TrackPlotScheduleEnd(const std::string& questId);
  /// Reports that the player has opened the shop. Stores `source`, because the next reports about payments contain it.
  static void TrackEnterShop(AnalysisConstant::EShopSource source);
  static void TrackExceptionEnterShop(float quitTime);
  static void TrackClickToPay(const std::string& itemID);
  static void TrackPaySuccess(const std::string& productID, const std::string& orderID, int coin1Number,
                              int coin2Number);
  static void TrackLoginSuccessUserInfo();
  static void TrackFurnitureChange(const std::string& itemID, bool isChange);
  static void TrackLevelGameStart(int coinNumber, AnalysisConstant::ECoinType coinType);
  static void TrackLevelGameEnd(float gameDuration, int earnCoinNumber, int costCoinNumber,
                                AnalysisConstant::EGameResult gameResult, int gameScore, bool isFirstPlayLevel,
                                bool isUseProp);
  static void TrackCurrencyChange(const std::string& triggerEvent, AnalysisConstant::ECoinType coinType, int moneyDelta,
                                  int money, bool isReduce);
  static void TrackItemChange(const std::string& triggerEvent, int itemID, int itemDelta, int itemCount, bool isReduce);
  static void TrackEventGetLife(const std::string& triggerEvent, int lifeDelta, bool isReduce);
  static void TrackVideoAdsClick(int adEntranceSource, bool isAdsReady, int buttonState);
  static void TrackVideoAdsShow(int adEntranceSource, bool isAdsReady, const std::string& noAdsReason, int buttonState);
  static void TrackBannerAdsShow(int adEntranceSource, bool isAdsReady, const std::string& noAdsReason);

  // Unlike the other reports, these three don't start the service.
  static void TrackKey(const std::string& key);
  static void TrackString(const std::string& key, const std::string& value);
  static void TrackDictionary(const std::string& key, const Table<std::string, std::string>& dic);
};
