#include "services/reports/UPTraceAnalysisManager.h"

#include "engine/files/text/Text.h"
#include "services/reports/AnalysisRecords.h"
#include "services/reports/AnalysisSDKInitComp.h"
#include "services/reports/SensorsAnalysisManager.h"

namespace {

using Key = AnalysisConstant::AnalysisKeyField;

void EnsureStarted() {
  if (auto start = AnalysisSDKInitComp::Instance()) start->CheckUPTraceSDKInit();
}

Json CallUPTrace(std::string_view call, const Json& arguments = {}) {
  return AnalysisSDKInitComp::UPTraceClient().Call(call, arguments);
}

/// Calls the analytics service, and adds the player's id to the arguments.
void Tell(std::string_view call, Json::Members arguments = {}) {
  EnsureStarted();
  arguments.insert(arguments.begin(), {"playerId", AnalysisConstant::PlayerID()});
  CallUPTrace(call, std::move(arguments));
}

void Report(const char* code) {
  EnsureStarted();
  UPTraceAnalysisManager::TrackKey(code);
}
void Report(const char* code, const std::string& value) {
  EnsureStarted();
  UPTraceAnalysisManager::TrackString(code, value);
}
void Report(const char* code, const AnalysisRecords::Record& record) {
  EnsureStarted();
  UPTraceAnalysisManager::TrackDictionary(code, record);
}

}  // namespace

void UPTraceAnalysisManager::TrackKey(const std::string& key) { CallUPTrace("traceKey", Json().Set("key", key)); }

void UPTraceAnalysisManager::TrackString(const std::string& key, const std::string& value) {
  CallUPTrace("traceString", Json().Set("key", key).Set("value", value));
}

void UPTraceAnalysisManager::TrackDictionary(const std::string& key, const Table<std::string, std::string>& dic) {
  CallUPTrace("traceDictionary", Json().Set("key", key).Set("values", ToJson(dic)));
}

void UPTraceAnalysisManager::GuestLogin() { Tell("guestLogin"); }

void UPTraceAnalysisManager::FBLogin(const std::string& openId) {
  Log::Info("UPTrack SDK Track FBLogin");
  Tell("facebookLogin", {{"openId", openId}, {"token", ""}});
}

void UPTraceAnalysisManager::TrackPaymentForAndroid(const std::string& iabPurchaseOriginalJson,
                                                    const std::string& iabPurchaseSignature) {
  Tell("traceZFLogReportForAndroid", {{"purchase", iabPurchaseOriginalJson}, {"signature", iabPurchaseSignature}});
}

void UPTraceAnalysisManager::TrackPaymentForIos(const std::string& receiptDataString) {
  Tell("traceZFLogReportWithPlayerIdForIos", {{"receipt", receiptDataString}, {"isBase64", true}});
}

std::string UPTraceAnalysisManager::GetAnalysisId() {
  EnsureStarted();
  const Json id = CallUPTrace("getUserId");
  return id.Is(Kind::Text) ? id.AsText() : "";
}

void UPTraceAnalysisManager::TrackClickIconEnterApp() { Report(Key::KEY_EnterApp); }

void UPTraceAnalysisManager::TrackGameDuration(int activeSeconds) { Report(Key::KEY_GameTime, ToText(activeSeconds)); }

void UPTraceAnalysisManager::TrackLoginType(AnalysisConstant::ELoginType loginType) {
  Report(Key::KEY_Login, ToText(loginType));
}

void UPTraceAnalysisManager::TrackClickInteractionIcon(AnalysisConstant::EInteractionIcon interactionIcon) {
  Report(Key::KEY_ClickInteractionItem, ToText(interactionIcon));
}

void UPTraceAnalysisManager::TrackUserGuide(int finishedId) { Report(Key::KEY_UserGuide, ToText(finishedId)); }

void UPTraceAnalysisManager::TrackPlotScheduleStart(const std::string& questId) {
  Report(Key::KEY_PlotScheduleStart, questId);
}

void UPTraceAnalysisManager::TrackPlotScheduleEnd(const std::string& questId) {
  Report(Key::KEY_PlotScheduleEnd, questId);
}

void UPTraceAnalysisManager::TrackEnterShop(AnalysisConstant::EShopSource source) {
  AnalysisConstant::EnterShopPanelSource = source;
  Report(Key::KEY_EnterShop, AnalysisRecords::EnterShop(source));
}

void UPTraceAnalysisManager::TrackExceptionEnterShop(float quitTime) {
  Report(Key::KEY_ExceptionEnterShop, AnalysisRecords::ExceptionEnterShop(quitTime));
}

void UPTraceAnalysisManager::TrackClickToPay(const std::string& itemID) {
  Report(Key::KEY_EnterPay, AnalysisRecords::ClickToPay(itemID));
}

void UPTraceAnalysisManager::TrackPaySuccess(const std::string& productID, const std::string& orderID, int coin1Number,
                                             int coin2Number) {
  Report(Key::KEY_PaySuccess, AnalysisRecords::PaySuccess(productID, orderID, coin1Number, coin2Number));
}

void UPTraceAnalysisManager::TrackLoginSuccessUserInfo() {
  Report(Key::KEY_LoginSuccess, AnalysisRecords::LoginSuccessUserInfo());
}

void UPTraceAnalysisManager::TrackFurnitureChange(const std::string& itemID, bool isChange) {
  Report(Key::KEY_FurnitureChange, AnalysisRecords::FurnitureChange(itemID, isChange));
}

void UPTraceAnalysisManager::TrackLevelGameStart(int coinNumber, AnalysisConstant::ECoinType coinType) {
  Report(Key::KEY_LevelStart, AnalysisRecords::LevelGameStart(coinNumber, coinType));
}

void UPTraceAnalysisManager::TrackLevelGameEnd(float gameDuration, int earnCoinNumber, int costCoinNumber,
                                               AnalysisConstant::EGameResult gameResult, int gameScore,
                                               bool isFirstPlayLevel, bool isUseProp) {
  Report(Key::KEY_LevelEnd, AnalysisRecords::LevelGameEnd(gameDuration, earnCoinNumber, costCoinNumber, gameResult,
                                                          gameScore, isFirstPlayLevel, isUseProp));
}

void UPTraceAnalysisManager::TrackCurrencyChange(const std::string& triggerEvent, AnalysisConstant::ECoinType coinType,
                                                 int moneyDelta, int money, bool isReduce) {
  Report(Key::KEY_CoinChange, AnalysisRecords::CurrencyChange(triggerEvent, coinType, moneyDelta, money, isReduce));
  SensorsAnalysisManager::Instance()->RecordCurrencyChange(coinType, moneyDelta, isReduce);
}

void UPTraceAnalysisManager::TrackItemChange(const std::string& triggerEvent, int itemID, int itemDelta, int itemCount,
                                             bool isReduce) {
  Report(Key::KEY_ItemChange, AnalysisRecords::ItemChange(triggerEvent, itemID, itemDelta, itemCount, isReduce));
}

void UPTraceAnalysisManager::TrackEventGetLife(const std::string& triggerEvent, int lifeDelta, bool isReduce) {
  Report(Key::KEY_LifeChange, AnalysisRecords::EventGetLife(triggerEvent, lifeDelta, isReduce));
}

void UPTraceAnalysisManager::TrackVideoAdsClick(int adEntranceSource, bool isAdsReady, int buttonState) {
  Report(Key::KEY_ClickAdsVideo, AnalysisRecords::VideoAdsClick(adEntranceSource, isAdsReady, buttonState));
}

void UPTraceAnalysisManager::TrackVideoAdsShow(int adEntranceSource, bool isAdsReady, const std::string& noAdsReason,
                                               int buttonState) {
  Report(Key::KEY_ShowAdsVideo, AnalysisRecords::VideoAdsShow(adEntranceSource, isAdsReady, noAdsReason, buttonState));
}

void UPTraceAnalysisManager::TrackBannerAdsShow(int adEntranceSource, bool isAdsReady, const std::string& noAdsReason) {
  Report(Key::KEY_ShowBannerAds, AnalysisRecords::BannerAdsShow(adEntranceSource, isAdsReady, noAdsReason));
}
