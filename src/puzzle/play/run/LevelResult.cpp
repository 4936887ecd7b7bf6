#include "puzzle/play/run/LevelResult.h"

#include "events/ActivityManager.h"
#include "events/ActivityUniqueEvent.h"
#include "events/LevelSource.h"
#include "framework/MarlowEventManager.h"
#include "home/scene/ConstructManager.h"
#include "player/StoredValue.h"
#include "player/UserInfoManager.h"
#include "puzzle/play/bonus/BoostTipsManager.h"
#include "puzzle/play/levels/GameLevelManager.h"
#include "puzzle/play/run/PuzzleGameMain.h"

using MarlowFramework::MarlowEventManager;
using TamberUtils::StoredValue;
using Tessel::Construct::UserInfoManager;

namespace {

const StoredValue<std::optional<LevelResult>> OpenWin{"DecidedWin"}, UntoldWin{"UntoldWin"};

/// The level's own coins are counted with the first step of the last bonus.
int CoinsYetToCount(const PuzzleGameMain& game) {
  return game.State() == GameState::Ending ? game.Level->LevelRawData->Coin : 0;
}

}  // namespace

LevelResult LevelResult::OfRunningLevel() {
  const PuzzleGameMain& game = *PuzzleGameMain::Instance();
  Ref<PuzzleGameStatistics> statistics = PuzzleGameMain::GameStatistics();
  Ref<UserInfoManager> player = UserInfoManager::Instance();
  return {.PlayerLevel = player->Info.StoredLevel(),
          .Source = GameLevelManager::LevelFromActivity,
          .IsApart = GameLevelManager::UseLevelString || GameLevelManager::UseForceTestLevel,
          .GivesStar = LevelSource::Current().GivesStar(),
          .HasCostMove = game.HasCostMove,
          .RewardCoin = ConstructManager::Instance()->PuzzleResult().RewardCoin + CoinsYetToCount(game),
          .Rockets = statistics->GameMainInfo.RocketTotalPopCount,
          .LeftMoves = game.State() == GameState::Ending ? game.Level->LeftStep : GameMain::LeftMoves,
          .Score = game.Level->GameScore(),
          .Seconds = static_cast<int>(statistics->GetLevelDuration()),
          .SpentGold = statistics->GamePuzzleInfo.LevelEnterGoldCount - player->Gold(),
          .BuyPlusFiveCount = statistics->GamePuzzleInfo.BuyPlusFiveCount,
          .IsFirstPlay = BoostTipsManager::Instance()->FailedTime == 0,
          .IsUsePreItem = PuzzleGameStatistics::IsUsePreItem(),
          .IsUseLevelItem = PuzzleGameStatistics::IsUseLevelItem()};
}

void LevelResult::Keep() const {
  OpenWin.Save(*this);
  TamberUtils::TamberPlayerPref::Flush();
}

bool LevelResult::IsWinOpen() { return OpenWin.Read() || UntoldWin.Read(); }

std::optional<LevelResult> LevelResult::Take() {
  std::optional<LevelResult> kept = OpenWin.Read();
  if (kept) OpenWin.Delete();
  return kept;
}

void LevelResult::TellEvents() const {
  auto success = std::make_shared<ActEventDataLevelSucc>();
  success->HasCostMove = HasCostMove;
  MarlowEventManager::instance()->Raise(ActivityUniqueEvent(ActUniEventType::LevelSucc, Source, success));
}

void LevelResult::KeepForItsEvent() const {
  if (!Source.empty() && !ActivityManager::Instance()->HasActivity(Source)) UntoldWin.Save(*this);
}

void LevelResult::TellLateEvent() {
  const std::optional<LevelResult> won = UntoldWin.Read();
  if (!won) return;
  UntoldWin.Delete();
  if (ActivityManager::Instance()->HasActivity(won->Source)) won->TellEvents();
}
