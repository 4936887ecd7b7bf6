#include "config/sheets/events/PocketKeyValueInfoSheet.h"
#include "config/sheets/events/PocketLayerInfoSheet.h"
#include "events/ActivityUtil.h"
#include "events/tower/PocketBuildingUtil.h"
#include "events/tower/Tower.h"
#include "puzzle/play/panels/LevelStartTipManager.h"
#include "puzzle/play/panels/SuccessPanelManager.h"

namespace {

using enum ActUniEventType;

class TowerActivityTest : public TowerTest {
 protected:
  template <class T>
  static Shared<T> Shown(const char* panel, const char* key) {
    const auto data = TakeScriptEvent(panel);
    return data ? std::dynamic_pointer_cast<T>(data.Get<Shared<LevelPanelData>>(key)) : nullptr;
  }
};

TEST_F(TowerActivityTest, TowerScoreMatchesTipForEachLossCount) {
  using enum ECloverLevel;
  const struct {
    int losses;
    ECloverLevel clover;
    int bricks;
  } cases[] = {{0, CloverLevelGold, 60},
               {1, CloverLevelSilver, 40},
               {2, CloverLevelBronze, 20},
               {3, CloverLevelNormal, 0},
               {7, CloverLevelNormal, 0}};
  int score = 0;
  for (const auto& [losses, clover, bricks] : cases) {
    for (int loss = 0; loss < losses; ++loss) RaiseEvent(LevelFail);
    RaiseEvent(LevelFail, "Act_HawaiiTrip");
    RaiseEvent(LevelStart);
    LevelStartTipManager::Instance()->OpenTipPanel();
    const auto tip = Shown<PocketBuildingLevelStartTipData>("PocketBuilding/CSPLevelStartTip", "TipData");
    ASSERT_TRUE(tip);
    EXPECT_EQ(tip->CurrentCloverLevel, clover);
    EXPECT_EQ(tip->CanAddScore, bricks);

    RaiseEvent(LevelSucc, losses == 1 ? "Act_InfiniteLevel" : "");
    SuccessPanelManager::Instance()->OpenSuccessPanel();
    const auto gain = Shown<PocketBuildingPreSuccData>("PocketBuilding/CSPPreSuccess", "SuccData");
    ASSERT_TRUE(gain);
    EXPECT_EQ(gain->CurrentCloverLevel, clover);
    EXPECT_EQ(gain->PreStepScore, score);
    EXPECT_EQ(gain->CurStepScore, score += bricks);
    EXPECT_EQ(Tower()->Data()->StepScore, score);
    EXPECT_EQ(Tower()->Data()->LoseTimes, 0);
  }
}

TEST_F(TowerActivityTest, ClosedTowerEventKeepsRecordUnchanged) {
  RaiseEvent(LevelSucc);
  RaiseEvent(LevelFail);
  Frames(1, 23.5 * 3600);
  for (const auto type : {LevelStart, LevelFail, LevelSucc}) RaiseEvent(type);
  EXPECT_EQ(Tower()->Data()->StepScore, 60);
  Restart();
  EXPECT_EQ(PocketBuildingActivityEx::GetDataInfo(Tower()),
            R"({"HasPlayedOpening":false "StepScore":60 "LoseTimes":1 "SceneStepScore":0 "LastStayFloor":0 )"
            R"("HasEnterScene":false "HasSceneLayerOnceUnlock":false "HasSceneLayerOnceUnlockWholeFloor":false})");
  EXPECT_EQ(PocketBuildingActivityEx::GetDataInfo(nullptr), "");
}

TEST_F(TowerActivityTest, DamagedTowerRecordStartsOver) {
  RaiseEvent(LevelSucc);
  Tower()->SetMiscData("{\"StepScore\": sixty");
  Tower()->SaveActivityData();
  Tower()->ReadData();
  EXPECT_TRUE(TakeLogged("cannot be read"));
  EXPECT_EQ(Tower()->Data()->StepScore, 0);
}

TEST_F(TowerActivityTest, LowestNewlyUnlockedFloorIsShownFirst) {
  for (const auto& [shown, earned, floor] : {std::tuple{0, 0, -1},
                                             {0, 9, -1},
                                             {0, 10, 0},
                                             {120, 260, 1},
                                             {260, 260, -1},
                                             {120, 200, 1},
                                             {120, 150, -1},
                                             {300, 260, -1},
                                             // The player has earned enough points for all floors, but the last floors
                                             // were not shown yet.
                                             {120, 450, 1},
                                             {300, 900, 2},
                                             {450, 900, -1},
                                             {900, 450, -1}}) {
    Tower()->DEBUGSetSceneStepScore(shown);
    Tower()->DEBUGSetStepScore(earned);
    EXPECT_EQ(Tower()->GetCanSceneUnlockAnyFloor(), floor) << shown << " of " << earned;
  }
}

TEST_F(TowerActivityTest, FloorsAreSortedAndWrongValueTypeReturnsNothing) {
  const auto floors = PocketBuildingActivity::GetLayerConf();
  for (int floor : {0, 1, 2}) EXPECT_EQ(floors->DataArray[floor]->LayerIndex, floor);
  EXPECT_EQ(floors->GetGroupLayersByGroupId(0)->at(1)->LayerIndex, 1);
  EXPECT_FALSE(floors->GetGroupLayersByGroupId(7));
  EXPECT_EQ(PocketBuildingUtil::ScoreToLayer(floors, 250), 2);
  EXPECT_EQ(PocketBuildingUtil::ScoreToLayer(floors, 450), -1);
  const auto values = PocketBuildingActivity::GetKeyValueConf();
  EXPECT_EQ(values->GetFloat("LevelValueCloverLevelGold"), 60);
  EXPECT_FALSE(values->GetInt("LevelValueCloverLevelNormal"));
  EXPECT_FALSE(values->GetBool("LevelValueCloverLevelGold"));
  EXPECT_FALSE(values->GetString("nothing"));
}

}  // namespace
