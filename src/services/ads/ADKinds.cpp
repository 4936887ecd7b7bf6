#include "services/ads/ADKinds.h"

#include "config/ConfManager.h"
#include "config/sheets/items/BonusGroupInfoSheet.h"
#include "player/UserInfoManager.h"
#include "services/ads/MoPubSystem.h"
#include "services/ads/TapsellPlusSystem.h"

namespace Tessel::Advertisement {
namespace {

const UserInfo& Record() { return Construct::UserInfoManager::Instance()->Info; }
const LocalUserData& Device() { return Construct::UserInfoManager::Instance()->LocalUserData; }

/// A placement with the name of its file, the count of its day and the seconds of its pause.
struct Placement {
  const char* unit = "";
  const char* file = "";
  int (*watched)() = [] { return 0; };
  int (*pause)() = [] { return 0; };
};

const Placement Nowhere;
const Placement DailyRewards{"dailyRewards", "DailyReward"};
const Placement FreeCoins{"freeCoins", "FreeCoins", [] { return Record().CurDayLookFreeCoinsAdTimes; },
                          [] { return Device().FreeCoinADColdTime(); }};
const Placement LifeReward{"lifeReward", "LifeReward", [] { return Record().CurDayLiftRewaredTimes; },
                           [] { return Device().LifeRewardADColdTime(); }};
const Placement RandomGifts{"randomGifts", "RandomGifts", [] { return Record().CurDayGiftTimes; },
                            [] { return Device().RandomGiftADColdTime(); }};
const Placement FreeMoves{"freeMoves", "FreeMoves", [] { return Device().CurDayFreeMovesTimes(); },
                          [] { return Device().FreeMovesADColdTime(); }};
const Placement AddMoves{"addMoves", "AddMoves", [] { return Device().CurDayAddMovesTimes(); },
                         [] { return Device().AddMovesADColdTime(); }};

const Placement& Of(E_ADType type) {
  switch (type) {
    case E_ADType::None:
      break;
    case E_ADType::DailyRewards:
      return DailyRewards;
    case E_ADType::FreeCoins_Main:
    case E_ADType::FreeCoins_Quest:
      return FreeCoins;
    case E_ADType::LifeReward:
    case E_ADType::LifeRewardSublineConstruct:
      return LifeReward;
    case E_ADType::RandomGifts_Main:
    case E_ADType::RandomGifts_Puzzle:
      return RandomGifts;
    case E_ADType::FreeMoves:
    case E_ADType::FreeMovesSublineConstruct:
      return FreeMoves;
    case E_ADType::AddMoves:
    case E_ADType::AddMovesSublineConstruct:
      return AddMoves;
  }
  return Nowhere;
}

}  // namespace

std::unique_ptr<IADSystem> ADHelper::CreateADSystem(E_ADSystemType type) {
  if (type == E_ADSystemType::MoPubADSDK) return std::make_unique<MoPubSystem>();
  if (type == E_ADSystemType::TapsellPlus) return std::make_unique<TapsellPlusSystem>();
  return nullptr;
}

std::string ADHelper::GetAdUnitId(E_ADType type) { return Of(type).unit; }
std::string ADHelper::GetDefaultConfigJsonFileName(E_ADType type) { return Of(type).file; }
int ADHelper::GetAdLookTimes(E_ADType type) { return Of(type).watched(); }
float ADHelper::GetAdCoolTime(E_ADType type) { return static_cast<float>(Of(type).pause()); }

std::string ADHelper::GetBonusGroupSelect(const std::string& bonusGroupId) {
  return ConfManager::Instance()->LoadBonusGroupInfoSheet()->GetRandomBonusID(bonusGroupId).value_or("");
}

}  // namespace Tessel::Advertisement
