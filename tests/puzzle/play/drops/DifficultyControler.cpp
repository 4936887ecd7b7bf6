#include "puzzle/play/drops/DifficultyControler.h"

#include "config/sheets/MatchDifficultControlSheet.h"
#include "player/UserInfoManager.h"
#include "puzzle/Level.h"
#include "puzzle/play/bonus/PuzzleBoostManager.h"
#include "puzzle/play/drops/DynamicDropConfiguration.h"

namespace {

class DifficultyControlerTest : public LevelTest {
 protected:
  static void Failed(int times) { Tessel::Construct::UserInfoManager::Instance()->Info.FailedTime = times; }

  static std::vector<float> Weights(const LevelData::InitSet& colours) {
    std::vector<float> weights;
    for (const auto& colour : colours.List) weights.push_back(std::round(colour.ForceWeight));
    return weights;
  }
};

constexpr const char* Helped = R"(
  colours r g b y
  help colours 2 3: 0.4
  help items 2 3: % 1
  pieces
    . . . . .
    . . . . .
    . . . . .
    . . . . .
)";

TEST_F(DifficultyControlerTest, HelpStartsAfterConfiguredFailuresThenRepeatsPeriodically) {
  std::string helped, planes;
  for (int failures = 0; failures < 10; ++failures) {
    Failed(failures);
    helped += DifficultyControler::ReachedControl({true, 2, 3}, failures) ? 'x' : '.';
    planes += '1' + DifficultyControler::GetPlaneDifficultID({{true, 2, 3}, {7, 8}});
  }
  EXPECT_EQ(helped, "..x..x..x.");
  EXPECT_EQ(planes, "0011122222");
}

TEST_F(DifficultyControlerTest, HelpChangesBoardWeightsButNotStoredLevel) {
  Failed(2);
  Open(Helped);
  EXPECT_EQ(Weights(Board().InitProp), (std::vector<float>{4000, 2000, 2000, 2000}));
  EXPECT_EQ(Game().Level->LevelPreset, "1");
  Leave();

  Failed(3);
  Enter();
  EXPECT_EQ(Weights(Board().InitProp), std::vector<float>(4, 100));
  EXPECT_EQ(Game().Level->LevelPreset, "0");
}

TEST_F(DifficultyControlerTest, GeneralHelpRequiresFewItemsAndNoUsedBooster) {
  Open(Helped);
  auto player = Tessel::Construct::UserInfoManager::Instance();
  int stock = player->ItemAllCount() + player->ItemLineAreaCount();
  EXPECT_TRUE(DifficultyControler::ShouldUseItemControl(true, stock + 1));
  EXPECT_FALSE(DifficultyControler::ShouldUseItemControl(true, stock));
  PuzzleBoostManager::sBoost = 1;  // the player has chosen a booster, so the game must not help with special pieces
  EXPECT_FALSE(DifficultyControler::ShouldUseItemControl(true, stock + 1));
  PuzzleBoostManager::sBoost = 0;

  MatchDifficultControlData row;
  row.Probs = {0, 100};
  row.CrossProb = 5;
  EXPECT_EQ(DifficultyControler::GetControlItemTypes(row), std::vector(2, NodeType::Cross));
  row.Probs = {0};
  EXPECT_EQ(DifficultyControler::GetControlItemTypes(row), std::vector{NodeType::None});
}

TEST_F(DifficultyControlerTest, DynamicWeightsAlternateAndSkipZeroWeights) {
  Open("colours b:0 g r y\npieces\n  . .");
  GameMain::Instance()->DynamicDropRate = true;
  GameMain::Instance()->DynamicRateAfterStep = 1;
  auto rates = DynamicDropConfiguration::Instance();
  rates->ReplaceDropRates = {{3, {{{1, 2}}, {{3, 4}}}}};

  std::vector<float> red;
  for (int move = 0; move < 5; ++move, --Game().Level->LeftStep)
    red.push_back(rates->GetCalculatedWeight(Board().InitProp.List, 2));
  EXPECT_EQ(red, (std::vector<float>{100, 100, 2, 4, 2}));
  EXPECT_EQ(rates->GetCalculatedWeight(Board().InitProp.List, 0), 0);
  EXPECT_EQ(rates->GetCalculatedWeight(Board().InitProp.List, 3), 100);
}

}  // namespace
