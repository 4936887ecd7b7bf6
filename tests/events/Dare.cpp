#include "events/dare/InfiniteLevelActivity.h"

#include "events/Events.h"
#include "events/UnseenPrizeList.h"
#include "puzzle/play/levels/GameLevelManager.h"
#include "puzzle/play/run/PuzzleGameMain.h"

namespace {

/// Tests of the infinite level event. A round has three levels and two prizes.
class DareTest : public EventsTest {
 protected:
  static constexpr const char* Id = ActivityManager::INFINITE_LEVEL;

  void SetUp() override {
    EventsTest::SetUp();
    joined = Id;
    Write("Resources/Puzzle/Config/LevelArrangeData.asset", R"({ "type": "LevelArrangeData", "fields": { "Datas": [
      { "LevelName": "Easy", "Difficulty": 1, "TargetType": ["Red"] }, { "LevelName": "EasyIce", "Difficulty": 1, "TargetType": ["Ice"] },
      { "LevelName": "Hard", "Difficulty": 4, "TargetType": ["Ice"] }, { "LevelName": "OfTrials" } ],
      "ExtraLevels": [ { "LevelName": "Hardest", "Difficulty": 5 } ] } })");
    Sheet("Activity/ActivityStageInfo", "ActivityId,StageId,GoalList,RewardPackageId",
          Format("{0},1,\"Disc-Ge,1\",7\n{0},2,\"Disc-Ge,2\",7", Id));
    Sheet("Activity/Levels/RandomLevelInfo", "LevelGroup,LevelID,DifficultyArea,ExceptTarget",
          Format("{0},1,1-1,Ice\n{0},2,4-4,Ice|Snow\n{0},3,2-3,", Id));
    Info().SetLevel(5);
    Player()->SaveData();
    StartWithCalendar(Format("{0},10,,,,,\"Level-Gt,4\",3600", Id));
  }

  static Ref<InfiniteLevelActivity> Dare() { return InfiniteLevelActivity::Instance(); }
  static void End(ActUniEventType result, const std::string& actId = Id) { RaiseEvent(result, actId); }
  static void Win() { End(ActUniEventType::LevelSucc); }
};

TEST_F(DareTest, LevelsAreDealtByDifficultyAndLostLevelRepeats) {
  const std::vector<std::string> round = Dare()->Data.LevelSortingCombination;
  ASSERT_EQ(round.size(), 3u);
  EXPECT_EQ(round[0], "Easy");
  EXPECT_EQ(round[1], "Hard") << "no level was chosen by its difficulty";
  EXPECT_TRUE(round[2] != round[0] && round[2] != round[1] && !round[2].empty())
      << "the third level is missing or a repetition";

  End(ActUniEventType::LevelFail);
  End(ActUniEventType::LevelSucc, "");
  EXPECT_EQ(std::pair(Dare()->GetLevel(), Dare()->Data.DiscCount), std::pair(std::string("Easy"), 0));
  Win();
  EXPECT_EQ(std::pair(Dare()->GetLevel(), Dare()->GetCurrentLevelHardness()), std::pair(std::string("Hard"), 4));
  Dare()->Data.LevelSortingCombination[1] = "Removed";
  EXPECT_EQ(std::pair(Dare()->GetLevel(), Dare()->Data.LevelIndex), std::pair(std::string("Easy"), 0));
}

TEST_F(DareTest, DarePanelStaysDueUntilShown) {
  GameLevelManager::LevelFromActivity = Id;
  PuzzleGameMain::Create();
  End(ActUniEventType::LevelStart);
  Events()->InitActivityData();
  bool hasLeft = false;
  // The player leaves the home scene before the panel is shown. So the panel must be due again at the next return. Once
  // it was shown, it must not be due any more.
  for (size_t panels : {1, 1, 0}) {
    std::vector<Callback<bool()>> popUps;
    Dare()->ProcessPopPanels(popUps);
    ASSERT_EQ(popUps.size(), panels);
    if (!popUps.empty() && hasLeft) Dare()->CheckSettle();  // CheckSettle() is what the panel calls when it is shown
    hasLeft = true;
  }
  GameLevelManager::LevelFromActivity.clear();
}

TEST_F(DareTest, LongHomeStayJoinsDareOnlyOnce) {
  Override("ConstructManager.IsInConstruct", "function() return true end");
  const int before = Dare()->JoinTimes;
  for (int second = 0; second < 3; ++second) Pass(1);
  EXPECT_EQ(Dare()->JoinTimes, before);
}

TEST_F(DareTest, DarePaysStagesInOrderThenStartsNewRound) {
  const int gold = Player()->Gold();
  EXPECT_EQ(Dare()->CheckSettle(), -1);
  for (int level = 0; level < 3; ++level) Win();
  for (int stage : {1, 2}) {
    EXPECT_EQ(Dare()->CheckSettle(), stage);
    EXPECT_EQ(Dare()->SettleOne({}), stage);
    KillAndStart();
    EXPECT_EQ(Player()->Gold(), gold + 100 * stage);
  }
  EXPECT_EQ(Dare()->CheckSettle(), InfiniteLevelActivity::RoundClear);
  EXPECT_EQ(std::tuple(Dare()->Data.PassRound, Dare()->Data.LevelIndex, Dare()->Data.DiscCount), std::tuple(1, 0, 0));
  EXPECT_EQ(Dare()->CheckSettle(), -1);
  Win();
  EXPECT_EQ(Dare()->CheckSettle(), 1);
}

TEST_F(DareTest, PrizeWithoutPanelIsStoredAndCallbackRuns) {
  Override("Tessel.Lua.LuaManager.OpenLuaPanel", "function() end");
  Win();
  bool told = false;
  Dare()->SettleOne([&] { told = true; });
  EXPECT_TRUE(told);
  EXPECT_EQ(UnseenPrizeList::All().size(), 1u);
}

TEST_F(DareTest, UnpaidSettlementSpendsNoDiscs) {
  Win();
  Win();
  Dare()->SetEnabled(false);
  bool told = false;
  EXPECT_EQ(Dare()->SettleOne([&] { told = true; }), -1);
  EXPECT_TRUE(told);
  EXPECT_EQ(Dare()->Data.DiscCount, 2);
  EXPECT_FALSE(TakeScriptEvent("PanelDayOverBonus2"));
}

TEST_F(DareTest, EarnedPrizesArePaidWhenNewLevelsEndDare) {
  const int gold = Player()->Gold();
  for (int level = 0; level < 3; ++level) Win();
  Info().SetLevel(3);
  Player()->SaveData();
  Restart(2 * 3600);
  EXPECT_EQ(Player()->Gold(), gold + 200);
  EXPECT_EQ(Dare()->Data.DiscCount, 0);
  EXPECT_EQ(UnseenPrizeList::All().size(), 1u) << "the prize was not recorded for the home scene";
  KillAndStart();
  EXPECT_EQ(Player()->Gold(), gold + 200);
}

TEST_F(DareTest, NewLevelsCloseDareAfterDelay) {
  Info().SetLevel(3);
  Frames(1, 60);
  EXPECT_EQ(Dare()->CheckSettle(), -1);
  EXPECT_TRUE(Dare()->CanShowInStatusBar());
  Frames(1, 3600);
  EXPECT_EQ(Dare()->CheckSettle(), InfiniteLevelActivity::NeedClose);
  EXPECT_FALSE(Dare()->CanShowInStatusBar());
}

}  // namespace
