// What a level brings or costs, and the panel that follows it.
#include "puzzle/play/run/GameMain.h"
#include "content/scripts/LuaManager.h"
#include "engine/files/text/Text.h"
#include "events/ActivityUniqueEvent.h"
#include "events/ActivityUtil.h"
#include "events/LevelSource.h"
#include "framework/MarlowEventManager.h"
#include "framework/events/AttribEvent.h"
#include "home/scene/ConstructManager.h"
#include "player/UserInfoManager.h"
#include "puzzle/play/bonus/BoostTipsManager.h"
#include "puzzle/play/bonus/UserDataInMatchManager.h"
#include "puzzle/play/input/GameTutorialEvent.h"
#include "puzzle/play/levels/GameLevelManager.h"
#include "puzzle/play/panels/SuccessPanelManager.h"
#include "puzzle/play/run/PuzzleGameMain.h"
#include "puzzle/view/board/GamePuzzleScene.h"
#include "services/ads/AdHelper.h"
#include "services/audio/WwiseAudioManager.h"
#include "services/reports/SensorsAnalysisManager.h"
#include "services/reports/Trackers.h"

using MarlowFramework::MarlowEventManager;
using Tessel::Construct::UserInfoManager;
using Tessel::Lua::LuaManager;

namespace {

constexpr const char* WinReason = "Level_Up";

int RewardCoin() { return ConstructManager::Instance()->PuzzleResult().RewardCoin; }

bool HasCostMove() { return PuzzleGameMain::Instance()->HasCostMove; }

void ReportEnd(AnalysisConstant::EGameResult result) {
  Ref<PuzzleGameStatistics> statistics = PuzzleGameMain::GameStatistics();
  int spent = statistics->GamePuzzleInfo.LevelEnterGoldCount - UserInfoManager::Instance()->Gold();
  int score = PuzzleGameMain::Instance()->Level->GameScore();
  bool firstPlay = BoostTipsManager::Instance()->FailedTime == 0;
  Trackers::LevelGameEnd(statistics->GetLevelDuration(), RewardCoin(), spent, result, score, firstPlay,
                         PuzzleGameStatistics::IsUseItem());
}

void ReportWin() {
  Log::Warning("打点:关卡胜利");
  ReportEnd(AnalysisConstant::EGameResult::Success);
  SensorsAnalysisManager::Instance()->LevelSuccess(
      GameMain::LeftMoves, RewardCoin(), PuzzleGameMain::GameStatistics()->GamePuzzleInfo.BuyPlusFiveCount,
      PuzzleGameStatistics::IsUsePreItem(), PuzzleGameStatistics::IsUseLevelItem());

  int level = GameLevelManager::CurrentLevel();
  AdHelper::ReportEvent("ad_levelup", {{"event_value", ToText(level)}});
  if (std::ranges::count(AdHelper::LevelIds, level)) AdHelper::ReportEvent("ad_onlevel" + ToText(level), {});
}

/// What events with lives of their own give, they give themselves.
void GrantLifeAndStar() {
  const std::string& event = GameLevelManager::LevelFromActivity;
  Ref<UserInfoManager> player = UserInfoManager::Instance();
  if (ActivityUtil::IsLevelFromMainline(event)) {
    player->ClearFailedAGame();  // only here a loss counts
    BoostTipsManager::Instance()->Reset();
    if (!event.empty())  // it counts as a level, but the player's own stays
      MarlowEventManager::instance()->Raise(AttribEvent::CreateEvent(AttribType::Level, player->Info.Level(), 1));
    if (HasCostMove()) player->AddLife(1, WinReason);
  }
  if (LevelSource::Current().GivesStar()) player->AddStar(1, WinReason);
}

}  // namespace

void GameMain::OpenLevelCompleteView() {
  _gamePuzzleScene->UpdateBonusCoin(0, 0);
  LuaManager::OpenLuaPanel("LevelComplete");
  _gamePuzzleScene->UpdateBonusCoin(PuzzleGameMain::Instance()->Level->LevelRawData->Coin, coinChangeTime);
}

void GameMain::OpenSuccessPanel() {
  WwiseAudioManager::Instance()->PostEvent(WwiseAudioManager::EventType::StopPuzzleSFX);
  GameTutorialEvent(TutorialEventEnum::WinPuzzleGame).Raise();
  DoWhileLevelSuccess();
  SuccessPanelManager::Instance()->OpenSuccessPanel();
  _gamePuzzleScene->LeaveScene();
}

void GameMain::DoWhileLevelSuccess() {
  UserDataInMatchManager::ModifyDataWhileSuccess();
  ReportWin();
  PuzzleGameStatistics::ResetUseItemFlag();
  PuzzleGameStatistics::ClearCostBoostId();

  std::string source = GameLevelManager::LevelFromActivity;
  Ref<UserInfoManager> player = UserInfoManager::Instance();
  GrantLifeAndStar();
  GameLevelManager::IncreaseLevel(false);
  player->AddGold(RewardCoin(), WinReason);
  auto success = std::make_shared<ActEventDataLevelSucc>();
  success->HasCostMove = HasCostMove();
  MarlowEventManager::instance()->Raise(ActivityUniqueEvent(ActUniEventType::LevelSucc, source, success));

  // The upload above went without the gold and without what live events gave.
  player->SaveData();
  player->hasDataChanged = true;
}

void GameMain::DoWhileLevelFailed(bool retry) {
  UserDataInMatchManager::ModifyDataWhileFail();
  GameLevelManager::ResetHiddenParam(retry);
  ReportEnd(AnalysisConstant::EGameResult::Fail);
  if (HasCostMove()) {
    const std::string& source = GameLevelManager::LevelFromActivity;
    if (ActivityUtil::IsLevelFromMainline(source))
      UserInfoManager::Instance()->FailedAGame(0);  // paid with the first move
    MarlowEventManager::instance()->Raise(ActivityUniqueEvent(ActUniEventType::LevelFail, source));
  }
  PuzzleGameStatistics::ClearCostBoostId();
  PuzzleGameStatistics::ResetUseItemFlag();
}

void GameMain::OpenMoreMovePanel() { LuaManager::FireLuaEvent("OpenMoreMovesPanel"); }

void GameMain::OpenRetryPanel(Callback<void()> exitPanelAction) {
  DoWhileLevelFailed(true);
  if (!LevelSource::Current().CanRetryLevel()) {
    GameLevelManager::ResetHiddenParam(false);
    LuaManager::FireLuaEvent("evtLeavePuzzle");
    return;
  }
  ScriptTable data = LuaManager::NewTable();
  data.Set("IsRetry", true);
  data.Set("IsCostLife", LevelSource::LeavingCostsLife());
  data.Set("onFinish", exitPanelAction);
  if (GameLevelManager::IsUsingLevelFromExtra()) {
    data.Set("FromScene", GameLevelManager::GetLevelFromScene(false));
    data.Set("InExtraLevel", true);
    data.Set("ExtraLevel", GameLevelManager::ExtraLevel);
    data.Set("SpecialTitle", GameLevelManager::GetSpecialLevelTitle());
    data.Set("FromActivity", GameLevelManager::GetLevelFromActivity());
  }
  LuaManager::OpenLuaPanel("StartLevel", data);
}
