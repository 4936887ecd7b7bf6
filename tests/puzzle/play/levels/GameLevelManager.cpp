#include "puzzle/play/levels/GameLevelManager.h"

#include "player/UserInfoManager.h"
#include "puzzle/Level.h"

namespace {

class GameLevelManagerTest : public LevelTest {
 protected:
  static GameLevelManager& Levels() { return *GameLevelManager::Instance(); }
  static UserInfo& Player() { return Tessel::Construct::UserInfoManager::Instance()->Info; }
};

TEST_F(GameLevelManagerTest, ThePlayersLevelIsLoadedByItsNumber) {
  ASSERT_TRUE(GameLevelManager::SetFixedCurrentLevel(2, false));
  auto entry = Levels().LoadCurrentLevel();
  EXPECT_EQ(entry->LevelAsset->LevelId, 2);
  EXPECT_EQ(GameLevelManager::GetCurrentLevelString(true), entry->LevelName);
  EXPECT_EQ(GameLevelManager::GetCurrentLevelString(), "");
  EXPECT_EQ(Levels().GetLevelArrangeItem(), entry);
}

TEST_F(GameLevelManagerTest, LevelNumbersOutOfRangeReturnNoLevel) {
  for (int level : {-2, GameLevelManager::LevelCount() + 1}) {
    EXPECT_EQ(Levels().LoadLevel(level)->LevelName, "ALL_FINISHED");
    EXPECT_EQ(Levels().GetLevelArrangeItem(level), nullptr);
    EXPECT_EQ(Levels().GetLevelHard(level), 0);
    EXPECT_FALSE(GameLevelManager::SetFixedCurrentLevel(level, false));
  }
  EXPECT_EQ(Levels().LoadLevel("Nowhere")->LevelName, "ALL_FINISHED");
  EXPECT_TRUE(TakeLogged("没有找到数据"));
  EXPECT_FALSE(GameLevelManager::IsLevelExist(std::vector<std::string>()));
}

TEST_F(GameLevelManagerTest, LevelSelectedByNameDoesNotAdvancePlayer) {
  std::string name = Levels().GetLevelArrangeItem(3)->LevelName;
  Levels().SetLevelFromExtern(name, "title", "Act_HawaiiTrip", "HawaiiTripActivityScene");
  EXPECT_EQ(GameLevelManager::CurrentLevel(), 0);
  EXPECT_EQ(Levels().LoadCurrentLevel()->LevelName, name);
  GameLevelManager::ResetHiddenParam(true);
  EXPECT_EQ(GameLevelManager::CurrentLevel(), 0) << "another try started a level of the main line";

  GameLevelManager::IncreaseLevel(false);
  EXPECT_EQ(GameLevelManager::CurrentLevel(), 1);
  EXPECT_EQ(GameLevelManager::GetLevelFromScene(true), "HawaiiTripActivityScene");
  EXPECT_FALSE(GameLevelManager::IsLevelFromActivity());

  GameLevelManager::IncreaseLevel(false);
  EXPECT_EQ(Player().Level(), 2);
}

}  // namespace
