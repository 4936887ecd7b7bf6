#pragma once
#include "services/reports/AnalysisConstant.h"

/// Creates the records that UPTraceAnalysisManager and AppsFlyerTrackerManager both send. The keys are single letters,
/// and the values are texts.
class AnalysisRecords {
 public:
  using Record = Table<std::string, std::string>;

  static Record EnterShop(AnalysisConstant::EShopSource source);
  static Record ExceptionEnterShop(float quitTime);
  static Record ClickToPay(const std::string& itemID);
  static Record PaySuccess(const std::string& productID, const std::string& orderID, int coin1Number, int coin2Number);
  static Record LoginSuccessUserInfo();
  static Record FurnitureChange(const std::string& itemID, bool isChange);
  static Record LevelGameStart(int coinNumber, AnalysisConstant::ECoinType coinType);
  static Record LevelGameEnd(float gameDuration, int earnCoinNumber, int costCoinNumber,
                             AnalysisConstant::EGameResult gameResult, int gameScore, bool isFirstPlayLevel,
                             bool isUseProp);
  static Record CurrencyChange(const std::string& triggerEvent, AnalysisConstant::ECoinType coinType, int moneyDelta,
                               int money, bool isReduce);
  static Record ItemChange(const std::string& triggerEvent, int itemID, int itemDelta, int itemCount, bool isReduce);
  static Record EventGetLife(const std::string& triggerEvent, int lifeDelta, bool isReduce);
  static Record VideoAdsClick(int adEntranceSource, bool isAdsReady, int buttonState);
  static Record VideoAdsShow(int adEntranceSource, bool isAdsReady, const std::string& noAdsReason, int buttonState);
  static Record BannerAdsShow(int adEntranceSource, bool isAdsReady, const std::string& noAdsReason);
};
