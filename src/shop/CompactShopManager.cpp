#include "shop/CompactShopManager.h"

#include "config/ConfManager.h"
#include "config/sheets/shop/CompactShopInfoSheet.h"
#include "engine/files/text/Text.h"
#include "player/UserInfoForPack.h"
#include "player/UserInfoManager.h"
#include "player/UserPaymentManager.h"

using Tessel::Construct::UserInfoManager;

namespace {

std::vector<std::string> SplitProductList(const std::string& list) {
  return list.empty() ? std::vector<std::string>() : Split(list, ',');
}

}  // namespace

void CompactShopManager::InitCompactShopManager() { ConfManager::Instance()->LoadCompactShopInfoSheet(); }

void CompactShopManager::CheckAndShowCompactStore(Callback<void(ScriptTable)> callback) {
  Ref<UserInfoForPack> info = UserInfoManager::Instance()->UserInfoForPack();
  for (const auto& row : ConfManager::Instance()->LoadCompactShopInfoSheet()->DataArray)
    if (CheckPlayerStatus(*info, *row)) return ShowShopPanel(row, callback);
  ShowShopPanel(nullptr, callback);
}

bool CompactShopManager::CheckPlayerStatus(const UserInfoForPack& info, const CompactShopInfoData& config) const {
  auto payments = UserPaymentManager::Instance();
  const float most = payments->GetMaxConsumption(payments->CurrentTimeSpan());
  const float average = payments->GetAverageConsumption(payments->CurrentTimeSpan());
  Log::Info("============== playerType : {}, MaxConsumption : {}, AverageConsumption : {}", ToText(info.playerType),
            most, average);
  return static_cast<int>(info.playerType) == config.PlayerType && config.McMin <= most && most < config.McMax &&
         config.AcMin <= average && average < config.AcMax;
}

void CompactShopManager::ShowShopPanel(const Shared<const CompactShopInfoData>& shopInfoData,
                                       Callback<void(ScriptTable)> callback) {
  ScriptTable table = ScriptTable::New();
  table.Set("Packs", SplitProductList(shopInfoData ? shopInfoData->Packs : ""));
  table.Set("GoldPacks", SplitProductList(shopInfoData ? shopInfoData->Golds : ""));
  callback(table);
}
