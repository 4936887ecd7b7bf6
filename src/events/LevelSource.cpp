#include "events/LevelSource.h"

#include "events/ActivityManager.h"
#include "player/UserInfoManager.h"
#include "puzzle/play/levels/GameLevelManager.h"
#include "puzzle/play/run/PuzzleGameMain.h"
#include "services/reports/AnalysisConstant.h"

using Tessel::Construct::UserInfoManager;

namespace {

class MainLevelSource : public Tracked, public LevelSource {};

}  // namespace

Ref<LevelSource> LevelSource::Of(const std::string& activityId) {
  static MainLevelSource mainLine;
  static EndedEventLevelSource gone;
  if (activityId.empty()) return &mainLine;
  auto* source = dynamic_cast<LevelSource*>(ActivityManager::Instance()->GetActivity(activityId).Get());
  return source ? source : &gone;
}

LevelSource& LevelSource::Current() { return *Of(GameLevelManager::LevelFromActivity); }

bool LevelSource::LeavingCostsLife() {
  return PuzzleGameMain::Instance()->HasCostMove && Current().LeavingCostsLifeAfterFirstMove();
}

std::string LevelSource::LevelKind() { return "normal"; }

bool LevelSource::GivesStar() { return true; }

bool LevelSource::CanRetryLevel() { return UserInfoManager::Instance()->GetLifeCount() >= 1; }

bool LevelSource::LeavingCostsLifeAfterFirstMove() { return PuzzleGameMain::Instance()->HasCostLife; }

/// The last analytics reports are sent while the game quits. The list of levels no longer exists then, so these reports
/// contain level 0.
LevelReportData LevelSource::GetLevelReportData() {
  return {.Level = Application::Quitting() ? 0 : AnalysisConstant::Level()};
}

bool LevelSource::CanStartLevel() { return true; }

void LevelSource::ShowLevelsClosed(Callback<void()> goOn) { goOn(); }

LifeLossTexts LevelSource::GetLifeLossTexts() { return {}; }

std::string LevelSource::GetStartLevelExtraSkin() const { return ""; }

std::vector<LevelReward> LevelSource::GetRewardsWhenLevelSucc() const { return {}; }
