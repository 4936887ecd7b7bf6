/*
 * Gives typed, read-only access to the sheets about the player, items, rewards and the shop. The
 * template argument of LoadCSVSheet() picks the sheet, and the return type has to name the same
 * class or a base of it for the code to compile. Eleven of the eighteen sheets are loaded by both
 * preload routines; the others are in neither list.
 */
#include "config/ConfManager.h"
#include "config/sheets/items/BonusGroupInfoSheet.h"
#include "config/sheets/items/BonusInfoSheet.h"
#include "config/sheets/items/BonusItemInfoSheet.h"
#include "config/sheets/items/BuyStepsSheet.h"
#include "config/sheets/items/DailyRewardSheet.h"
#include "config/sheets/items/ItemBaseInfoSheet.h"
#include "config/sheets/items/PurchaseInfoSheet.h"
#include "config/sheets/items/SuperItemInfoSheet.h"
#include "config/sheets/player/MailSenderBaseInfoSheet.h"
#include "config/sheets/player/NotificationSheet.h"
#include "config/sheets/player/PackBaseInfoSheet.h"
#include "config/sheets/player/ProfileInfoSheet.h"
#include "config/sheets/shop/ActGoldCoinBaseInfoSheet.h"
#include "config/sheets/shop/CompactShopInfoSheet.h"
#include "config/sheets/shop/GiftTypeInfoSheet.h"
#include "config/sheets/shop/PackPushConfigSheet.h"
#include "config/sheets/shop/PayerLevelSheet.h"
#include "config/sheets/shop/ShopInfoSheet.h"

// ---- Sheets about the player.
Shared<const MailSenderBaseInfoSheet> ConfManager::LoadMailSenderBaseInfoSheet() {
  return LoadCSVSheet<MailSenderBaseInfoSheet>();
}
// Neither this sheet nor PackBaseInfo below is in PreloadedSheets, so a preload doesn't bring them
// into the cache.
Shared<const NotificationSheet> ConfManager::LoadNotificationSheet() { return LoadCSVSheet<NotificationSheet>(); }
Shared<const PackBaseInfoSheet> ConfManager::LoadPackBaseInfoSheet() { return LoadCSVSheet<PackBaseInfoSheet>(); }
Shared<const ProfileInfoSheet> ConfManager::LoadProfileInfoSheet() { return LoadCSVSheet<ProfileInfoSheet>(); }

// ---- Sheets of items and rewards.
Shared<const BonusGroupInfoSheet> ConfManager::LoadBonusGroupInfoSheet() { return LoadCSVSheet<BonusGroupInfoSheet>(); }
Shared<const BonusInfoSheet> ConfManager::LoadBonusInfoSheet() { return LoadCSVSheet<BonusInfoSheet>(); }
// BonusItemInfo is in FirstInRaw, so the raw preload loads it before BonusInfo and BonusGroupInfo.
Shared<const BonusItemInfoSheet> ConfManager::LoadBonusItemInfoSheet() { return LoadCSVSheet<BonusItemInfoSheet>(); }
Shared<const BuyStepsSheet> ConfManager::LoadBuyStepsSheet() { return LoadCSVSheet<BuyStepsSheet>(); }
// The one sheet of items and rewards that PreloadedSheets doesn't name.
Shared<const DailyRewardSheet> ConfManager::LoadDailyRewardSheet() { return LoadCSVSheet<DailyRewardSheet>(); }
Shared<const ItemBaseInfoSheet> ConfManager::LoadItemBaseInfoSheet() { return LoadCSVSheet<ItemBaseInfoSheet>(); }
Shared<const PurchaseInfoSheet> ConfManager::LoadPurchaseInfoSheet() { return LoadCSVSheet<PurchaseInfoSheet>(); }
Shared<const SuperItemInfoSheet> ConfManager::LoadSuperItemInfoSheet() { return LoadCSVSheet<SuperItemInfoSheet>(); }

// ---- Sheets of the shop.
Shared<const ActGoldCoinBaseInfoSheet> ConfManager::LoadActGoldCoinBaseInfoSheet() {
  return LoadCSVSheet<ActGoldCoinBaseInfoSheet>();
}
// Has its own class and key, CompactShopInfo, apart from ShopInfo. The preload routines load
// ShopInfo but not this one.
Shared<const CompactShopInfoSheet> ConfManager::LoadCompactShopInfoSheet() {
  return LoadCSVSheet<CompactShopInfoSheet>();
}
Shared<const GiftTypeInfoSheet> ConfManager::LoadGiftTypeInfoSheet() { return LoadCSVSheet<GiftTypeInfoSheet>(); }
// Together with ShopInfo, this is what the preload routines load of the shop's six sheets.
Shared<const PackPushConfigSheet> ConfManager::LoadPackPushConfigSheet() { return LoadCSVSheet<PackPushConfigSheet>(); }
Shared<const PayerLevelSheet> ConfManager::LoadPayerLevelSheet() { return LoadCSVSheet<PayerLevelSheet>(); }
Shared<const ShopInfoSheet> ConfManager::LoadShopInfoSheet() { return LoadCSVSheet<ShopInfoSheet>(); }
