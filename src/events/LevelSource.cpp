#include "events/LevelSource.h"

#include "events/ActivityManager.h"
#include "player/UserInfoManager.h"
#include "puzzle/play/levels/GameLevelManager.h"
#include "puzzle/play/run/LevelResult.h"
#include "puzzle/play/run/PuzzleGameMain.h"
#include "services/reports/AnalysisConstant.h"

using Tessel::Construct::UserInfoManager;

namespace {

class Gone : public LevelSource {
  bool GivesStar() override { return false; }
  bool CanRetryLevel() override { return false; }
  bool CostsLife() override { return false; }
};

}  // namespace

LevelSource& LevelSource::Current() {
  static LevelSource mainLine;
  static Gone gone;
  const std::string& id = GameLevelManager::LevelFromActivity;
  if (id.empty()) return mainLine;
  auto* source = dynamic_cast<LevelSource*>(ActivityManager::Instance()->GetActivity(id).Get());
  return source ? *source : gone;
}

bool LevelSource::HasOpenLevel() { return PuzzleGameMain::Instance() || LevelResult::IsWinOpen(); }

bool LevelSource::LeavingCostsLife() { return PuzzleGameMain::Instance()->HasCostMove && Current().CostsLife(); }

std::string LevelSource::LevelKind() { return "normal"; }

bool LevelSource::GivesStar() { return true; }

bool LevelSource::CanRetryLevel() { return UserInfoManager::Instance()->GetLifeCount() >= 1; }

bool LevelSource::CostsLife() { return !UserInfoManager::Instance()->IsInfiniteLifePeriod(); }

/// The last reports come when the game quits, and the list of levels is gone by then.
LevelFigures LevelSource::GetLevelFigures() {
  return {.Level = Application::Quitting() ? 0 : AnalysisConstant::Level()};
}
