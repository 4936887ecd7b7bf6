#include "events/LevelSource.h"

#include "engine/script/Scripts.h"
#include "events/ActivityBase.h"
#include "events/trip/HawaiiTripManager.h"
#include "player/UserInfoManager.h"
#include "puzzle/Level.h"
#include "puzzle/play/levels/GameLevelManager.h"
#include "services/reports/AnalysisConstant.h"

using namespace std::string_literals;

namespace {

class Outing : public ActivityBase, public LevelSource {
 public:
  std::string LevelKind() override { return "outing"; }
  bool LeavingCostsLifeAfterFirstMove() override { return true; }
  LevelReportData GetLevelReportData() override { return {.Level = 4}; }
};

class LevelSourceTest : public LevelTest {
 protected:
  void TearDown() override {
    RunScript("Override('ActivityManager.GetActivity', nil)", "test");
    LevelTest::TearDown();
  }
  static void OverrideGetActivity(Ref<ActivityBase> event) {
    ScriptGlobal<ScriptTable>("_G").Set("outing", event);
    RunScript("Override('ActivityManager.GetActivity', function() return outing end)", "test");
  }
};

TEST_F(LevelSourceTest, EventLevelUsesRulesOfItsEvent) {
  StartLevel("pieces\n  . . . .\n  . . . .\n  . . . .");
  const auto player = Tessel::Construct::UserInfoManager::Instance();
  player->AddInfiniteLifeTime(600);
  Game().AddMoveStep(1);
  player->ClearInfiniteLife();
  EXPECT_FALSE(LevelSource::LeavingCostsLife()) << "the level costs a life although it began with infinite lives";
  EXPECT_EQ(GameLevelManager::GetLevelType(), "normal");

  GameLevelManager::LevelFromActivity = "Act_Outing";
  EXPECT_FALSE(LevelSource::Current().CanRetryLevel() || LevelSource::Current().CanStartLevel())
      << "a level can start although its event has ended";
  Outing outing;
  OverrideGetActivity(&outing);
  EXPECT_TRUE(LevelSource::Current().CanRetryLevel());
  EXPECT_TRUE(LevelSource::LeavingCostsLife()) << "leaving does not cost a life of the event";
  EXPECT_EQ(GameLevelManager::GetLevelType(), "outing");
  EXPECT_EQ(AnalysisConstant::GetLevelModeLevel(), 4);
}

TEST_F(LevelSourceTest, ScriptGetsDefaultLevelRulesForMissingEvent) {
  const auto ask = [](const std::string& id) {
    ScriptGlobal<ScriptTable>("_G").Set("id", id);
    RunScript(
        "local source = LevelSource.Of(id) lost, canStart = source:GetLifeLossTexts().Lost, source:CanStartLevel()",
        "test");
    return std::pair(ScriptGlobal<std::string>("lost"), ScriptGlobal<bool>("canStart"));
  };
  EXPECT_EQ(ask(""), std::pair("UI_Level_LifeLost"s, true));
  EXPECT_EQ(ask("Act_Outing"), std::pair("UI_Level_LifeLost"s, false));
  HawaiiTripManager trip;
  OverrideGetActivity(&trip);
  EXPECT_EQ(ask("Act_Outing"), std::pair("UI_Trip_LevelLost"s, false));
}

}  // namespace
