#pragma once
#include "engine/script/ScriptTable.h"
#include "framework/SimpleSingleton.h"

class CompactShopInfoData;
class UserInfoForPack;

/// The short shop list, which is shown if the player doesn't have enough gold for something.
class CompactShopManager : public SimpleSingleton<CompactShopManager> {
 public:
  /// Preloads the table of the short shop list.
  void InitCompactShopManager();
  /// Calls `callback` synchronously with a table that contains the product lists "Packs" and "GoldPacks". Both lists
  /// are empty if no row of the config sheet fits the player.
  void CheckAndShowCompactStore(Callback<void(ScriptTable)> callback);
  bool CheckPlayerStatus(const UserInfoForPack& info, const CompactShopInfoData& config) const;
  /// Opens no panel: passes the product lists to `callback`.
  void ShowShopPanel(const Shared<const CompactShopInfoData>& shopInfoData, Callback<void(ScriptTable)> callback);
};
