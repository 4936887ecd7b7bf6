#include "events/LevelSource.h"

#include "engine/script/Scripts.h"
#include "events/ActivityBase.h"
#include "player/UserInfoManager.h"
#include "puzzle/Level.h"
#include "puzzle/play/levels/GameLevelManager.h"
#include "services/reports/AnalysisConstant.h"

namespace {

class Outing : public ActivityBase, public LevelSource {
 public:
  std::string LevelKind() override { return "outing"; }
  bool CostsLife() override { return true; }
  LevelFigures GetLevelFigures() override { return {.Level = 4}; }
};

class LevelSourceTest : public LevelTest {
 protected:
  void TearDown() override {
    RunScript("Override('ActivityManager.GetActivity', nil)", "test");
    LevelTest::TearDown();
  }
  static void Register(Ref<ActivityBase> event) {
    ScriptGlobal<ScriptTable>("_G").Set("outing", event);
    RunScript("Override('ActivityManager.GetActivity', function() return outing end)", "test");
  }
};

TEST_F(LevelSourceTest, TheEventOfALevelAnswersForIt) {
  Play("pieces\n  . . . .\n  . . . .\n  . . . .");
  Game().HasCostMove = true;
  Tessel::Construct::UserInfoManager::Instance()->AddInfiniteLifeTime(600);
  EXPECT_FALSE(LevelSource::LeavingCostsLife());
  EXPECT_EQ(GameLevelManager::GetLevelType(), "normal");

  GameLevelManager::LevelFromActivity = "Act_Outing";
  EXPECT_FALSE(LevelSource::Current().CanRetryLevel()) << "it has ended";
  Outing outing;
  Register(&outing);
  EXPECT_TRUE(LevelSource::Current().CanRetryLevel());
  EXPECT_TRUE(LevelSource::LeavingCostsLife()) << "one of the event's own";
  EXPECT_EQ(GameLevelManager::GetLevelType(), "outing");
  EXPECT_EQ(AnalysisConstant::GetLevelModeLevel(), 4);
}

}  // namespace
