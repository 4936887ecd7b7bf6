#include "services/reports/SensorsAnalysisManager.h"

#include "content/GameVersion.h"
#include "engine/devices/Attribution.h"
#include "engine/files/text/Text.h"
#include "events/seaside/SublineConstructAct.h"
#include "player/UserInfoManager.h"
#include "player/UserPaymentManager.h"
#include "services/reports/SensorsDataController.h"

using Tessel::Construct::UserInfoManager;

void SensorsAnalysisManager::InitSensorSystem() {
  SensorsDataController::Init(GetGameMode() == "debug");
  InitAdvertiseId();
}

void SensorsAnalysisManager::InitAdvertiseId() {
  Attribution::RequestAdvertisingId({this, &SensorsAnalysisManager::OnAdvertisingId});
}

void SensorsAnalysisManager::OnAdvertisingId(const std::string& id, bool, const std::string& error) {
  if (!error.empty()) return;
  _advertisingId = id;
  UpdateAdvertisingIdProfileInfo(id);
}

std::string SensorsAnalysisManager::GetChannel() { return "p1_gp"; }

std::string SensorsAnalysisManager::GetGameMode() { return "release"; }

int SensorsAnalysisManager::GetRecordUseValue(int itemID) const {
  const int cost = UserInfoManager::Instance()->GetUserItemDataRecord(itemID).cumulativeCostQuantity;
  return cost < 0 ? -cost : cost;
}

bool SensorsAnalysisManager::CanReport() {
  return SensorsDataController::IsStarted() && UserInfoManager::HasInstance() && !Application::Quitting();
}

void SensorsAnalysisManager::FillCommon(Json& data) const {
  if (!CanReport()) return;
  UserInfoManager& player = *UserInfoManager::Instance();
  const Json::Member common[] = {
      {"channel", GetChannel()},
      {"mode", GetGameMode()},
      {"usetrophy", GetRecordUseValue(UserInfoManager::ItemStar)},
      {"trophy", player.Star()},
      {"heart", AnalysisConstant::LifeCount()},
      {"coin", player.Gold()},
      {"level", player.Info.Level()},
      {"item_planebomb", ToText(player.ItemLineAreaCount())},
      {"item_cube", ToText(player.ItemAllCount())},
      {"item_doubleplane", ToText(player.ItemDoublePlaneCount())},
      {"item_hammer", ToText(player.HammerCount())},
      {"item_superhammer", ToText(player.SuperHammerCount())},
      {"item_hand", ToText(player.ExchangeGloveCount())},
      {"intlevel", player.Info.Level()},
      {"payamount", UserPaymentManager::Instance()->GetPayMoneyOfComsumption(UserPaymentManager::TIME_SPAN_TOTAL)},
      {"Use_Version", GameVersion::InitFromUserData().ToString()},
      {"totallogindays", player.Info.TotalLoginDays},
      {"user_game_id", player.Info.UDID()},
      {"level_subline_construct", SublineConstructAct::GetLevelForAnalysis()},
  };
  for (const auto& [key, value] : common) data.Set(key, value);
}

void SensorsAnalysisManager::Send(const char* name, const Json& own) {
  if (!CanReport()) return;
  Json data;
  FillCommon(data);
  if (!own.IsNull())
    for (const auto& [key, value] : own.AsObject()) data.Set(key, value);
  TrackEvent(name, std::move(data));
}

void SensorsAnalysisManager::TrackEvent(const std::string& name, Json data) {
  ClearDictionaryNullValue(data);
  CheckDataType(data);
  SensorsDataController::TrackEvent(name, data);
}

void SensorsAnalysisManager::SetProfile(Json data) {
  ClearDictionaryNullValue(data);
  SensorsDataController::SetProfile(data);
}

void SensorsAnalysisManager::SendProfile(const std::string& key, const Json& info) {
  SetProfile(Json().Set(key, info));
}

// ClearDictionaryNullValue() and CheckDataType() call Set() while they iterate over the members. This is safe, because
// they only replace the values of existing members.

void SensorsAnalysisManager::ClearDictionaryNullValue(Json& data) {
  if (!data.Is(Kind::Table)) data = Json::Members();
  for (const auto& [key, value] : data.AsObject())
    if (value.IsNull()) data.Set(key, "");
}

void SensorsAnalysisManager::CheckDataType(Json& data) const {
  for (const auto& [key, value] : data.AsObject())
    if (key.starts_with("str") && value.Is(Kind::Text)) data.Set(key, LimitFieldString(value.AsText()));
}

std::string SensorsAnalysisManager::LimitFieldString(const std::string& text) const {
  return TruncateToUtf16Length(text, _fieldLimitLen);
}

SensorsConstant::PaySource SensorsAnalysisManager::PaySource() const { return _paySource; }

void SensorsAnalysisManager::SetPaySource(SensorsConstant::PaySource value) { _paySource = value; }

void SensorsAnalysisManager::RecordCurrencyChange(AnalysisConstant::ECoinType coinType, int moneyDelta, bool isReduce) {
  if (coinType == AnalysisConstant::ECoinType::Trophy && isReduce) _lastCostTrophy = moneyDelta;
}

int SensorsAnalysisManager::GetLastCostTrophy() const { return _lastCostTrophy; }
