#include "shop/CompactShopManager.h"

// TODO: with the shop, all of it.
void CompactShopManager::InitCompactShopManager() {}
void CompactShopManager::CheckAndShowCompactStore(Callback<void(ScriptTable)> callback) { ShowShopPanel({}, callback); }
bool CompactShopManager::CheckPlayerStatus(const UserInfoForPack&, const CompactShopInfoData&) const { return false; }
void CompactShopManager::ShowShopPanel(const Shared<const CompactShopInfoData>&, Callback<void(ScriptTable)> callback) {
  ScriptTable table = ScriptTable::New();
  table.Set("Packs", std::vector<std::string>{});
  table.Set("GoldPacks", std::vector<std::string>{});
  callback(table);
}
