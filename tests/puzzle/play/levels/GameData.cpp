#include "puzzle/Level.h"

namespace {

using GameDataTest = LevelTest;

constexpr const char* Small = R"(
  targets Red 5
  pieces
    . . . .
    . . . .
    . . . .
)";

TEST_F(GameDataTest, InvalidLevelValuesAreSkippedAndLevelStarts) {
  GameLevelData& board = PrepareLevel(Small)->Boards[0];
  board.GetBlock(1, 1)->InitProp.Value = static_cast<NodeValue>(9);
  board.InitSet.List[0].Prop.Value = NodeValue::Count;
  board.GetBlock(2, 1)->TeleportOutGroup = 7;
  board.GetBlock(3, 1)->TeleportInGroup = board.GetBlock(4, 1)->TeleportInGroup = 2;
  board.SubLevelDatas[0].Rect = {-3, 0, 40, 40};
  board.SubLevelDatas[0].Targets.push_back({GameTargetType::Red, 9});
  Enter();
  SkipOpening();

  for (const char* what : {"colour 9", "colour 6", "teleport 7", "teleport 2", "beyond the board", "second target Red"})
    EXPECT_TRUE(TakeLogged(what)) << what;
  EXPECT_EQ(Board().ActiveBlocks().size(), Board().Blocks().size());
  EXPECT_LT(Node(1, 1)->Value, NodeValue::Count);
  EXPECT_EQ(Game().GetTargetLeft(), "Red,5;");
}

TEST_F(GameDataTest, ABoardWithoutAllItsCellsOrWithoutARegionIsRefused) {
  using Damage = void (*)(GameLevelData&);
  for (Damage damage : std::initializer_list<Damage>{[](GameLevelData& board) { board.PuzzleBlocks.pop_back(); },
                                                     [](GameLevelData& board) { board.SubLevelDatas.clear(); }}) {
    damage(PrepareLevel(Small)->Boards[0]);
    Enter();
    EXPECT_TRUE(TakeLogged("[GameMain] Level Data == null !!!!!"));
    EXPECT_TRUE(Scene().Boards().empty());
  }
}

TEST_F(GameDataTest, DropPrioritiesSortCorrectlyWithEqualEntries) {
  using enum PuzzleDir;
  using enum DropPriorityType;
  std::vector<DroppingPriority> pulls{{UpLeft, Low}, {Up, High}, {UpRight, Low}, {TeleportFrom, Highest}, {Up, High}};
  std::stable_sort(pulls.begin(), pulls.end());
  std::vector<PuzzleDir> order;
  for (const auto& pull : pulls) order.push_back(pull.Dir());
  EXPECT_EQ(order, (std::vector{TeleportFrom, Up, Up, UpRight, UpLeft}));
  EXPECT_EQ(pulls[1].CompareTo(pulls[2]), 0);
}

}  // namespace
