#include "puzzle/play/bonus/BoostTipsManager.h"

#include "clock/TimeUtility.h"
#include "config/ConfManager.h"
#include "config/sheets/KeyValueInfoSheet.h"
#include "config/sheets/items/BonusItemInfoSheet.h"
#include "config/sheets/items/PurchaseInfoSheet.h"
#include "engine/files/text/Text.h"
#include "framework/random/TesselRandom.h"
#include "player/UserInfoManager.h"
#include "puzzle/play/levels/GameLevelManager.h"
#include "ui/tutorial/TutorialBlackBoard.h"

using Tessel::Construct::UserInfoManager;

namespace {

constexpr int Slots[] = {1, 2, 3};

int Setting(const char* key) { return ConfManager::Instance()->LoadKeyValueInfoSheet()->GetIntOrDefault(key); }

bool IsUnlocked(int slot) { return !TutorialBlackBoard::HasFlag("DISABLE_ITEM_" + ToText(slot)); }

std::vector<int> UnlockedItems() {
  std::vector<int> items;
  for (int slot : Slots) {
    if (!IsUnlocked(slot)) continue;
    auto offer = ConfManager::Instance()->LoadPurchaseInfoSheet()->GetPurchaseInfoData("Helper_" + ToText(slot));
    auto line =
        offer ? ConfManager::Instance()->LoadBonusItemInfoSheet()->GetBonusItemInfoData(offer->BonusId, 0) : nullptr;
    if (line)
      items.push_back(line->ItemId);
    else
      Log::Error("[BoostTips] Helper_{0} sells nothing", slot);
  }
  return items;
}

std::optional<int> FindIndexOf(const std::vector<int>& items, int item) {
  auto found = std::ranges::find(items, item);
  return found == items.end() ? std::nullopt : std::optional<int>(found - items.begin());
}

}  // namespace

void BoostTipsManager::AddFailedTime() { ++FailedTime; }

void BoostTipsManager::Reset() { FailedTime = 0; }

bool BoostTipsManager::CanShowTips() const {
  Ref<UserInfoManager> player = UserInfoManager::Instance();
  return FailedTime >= ConfigFailedTimes() && std::ranges::any_of(Slots, IsUnlocked) &&
         !player->IsInfiniteLifePeriod() && player->LifeCount() >= ConfigLifeCount() &&
         TimeUtility::GetTimeStamp() >= LastShowTipsTime();
}

int BoostTipsManager::GetRandomEnabledBoost() {
  std::vector<int> enabled = UnlockedItems(), owned = enabled;
  if (enabled.empty()) return -1;
  std::erase_if(owned, [](int item) { return UserInfoManager::Instance()->GetUserItemQuantity(item) < 1; });

  int wanted = GameLevelManager::Instance()->GetLevelBoostTipsItemId();
  std::optional<int> place = FindIndexOf(owned, wanted);
  if (!place) place = FindIndexOf(enabled, wanted);
  if (!place)
    place = MarlowFramework::TesselRandom::Range(0, static_cast<int>((owned.empty() ? enabled : owned).size()));
  UpdateCDTime();
  return *place + 1;
}

void BoostTipsManager::UpdateCDTime() {
  UserInfoManager::Instance()->LocalUserData.SetLastLevelFailShowTipsTime(TimeUtility::GetTimeStamp() + ConfigColdCD());
}

int BoostTipsManager::LastShowTipsTime() const {
  return UserInfoManager::Instance()->LocalUserData.LastLevelFailShowTipsTime();
}

int BoostTipsManager::ConfigFailedTimes() const { return Setting("BoostTips_FailedTimes"); }

int BoostTipsManager::ConfigLifeCount() const { return Setting("BoostTips_CurrentLife"); }

int BoostTipsManager::ConfigColdCD() const { return Setting("BoostTips_CDTime"); }
