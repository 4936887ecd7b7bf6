#include "ui/panels/Curtain.h"

#include "engine/script/Scripts.h"
#include "puzzle/Level.h"
#include "puzzle/play/levels/GameLevelManager.h"

namespace {

using CurtainTest = LevelTest;

TEST_F(CurtainTest, CurtainMatchesEventAndLevelDifficulty) {
  RunScript("ClassMubuController = {}", "test");
  const auto look = [](const std::string& scene) {
    Curtain::PrepareFor(scene);
    const auto curtain = ScriptGlobal<ScriptTable>("ClassMubuController");
    return std::pair(!curtain.Get<std::string>("UseExtraMB").empty(), curtain.Get<int>("LevelHardMB"));
  };
  auto& levels = *GameLevelManager::Instance();
  const auto level = levels.GetLevelArrangeItem(3);
  level->HardLevel = 2;
  levels.SetLevelFromExtern(level->LevelName, "", "Act_HawaiiTrip", "HawaiiTripActivityScene");
  EXPECT_EQ(look("PuzzleGame"), std::pair(true, 2));
  EXPECT_EQ(look("HawaiiTripActivityScene"), std::pair(true, 0));
  GameLevelManager::LeaveLevelClearScene();
  EXPECT_EQ(look("PuzzleGame"), std::pair(false, 2));
  EXPECT_EQ(look("ConstructGame"), std::pair(false, 0));
}

}  // namespace
