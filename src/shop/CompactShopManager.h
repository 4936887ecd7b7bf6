#pragma once
#include "engine/script/ScriptTable.h"
#include "framework/SimpleSingleton.h"

class CompactShopInfoData;
class UserInfoForPack;

/// The short list of goods, for who is just short of gold.
class CompactShopManager : public SimpleSingleton<CompactShopManager> {
 public:
  /// Reads its sheet ahead.
  void InitCompactShopManager();
  /// The answer comes at once: a table with the products "Packs" and "GoldPacks", both empty when nothing suits.
  void CheckAndShowCompactStore(Callback<void(ScriptTable)> callback);
  bool CheckPlayerStatus(const UserInfoForPack& info, const CompactShopInfoData& config) const;
  void ShowShopPanel(const Shared<const CompactShopInfoData>& shopInfoData, Callback<void(ScriptTable)> callback);
};
