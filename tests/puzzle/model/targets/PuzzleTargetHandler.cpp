#include "puzzle/Level.h"

using TargetTest = LevelTest;

TEST_F(TargetTest, CountsGoToTheCurrentRegionButCollectiblesToTheLast) {
  Open(R"(
    targets Red 2, DropOut 1
    targets Red 5, DropCollect 2
    pieces    regions
      # #       1 2
      K K       1 2)");
  using enum GameTargetType;
  PuzzleTargetHandler& targets = *Board().TargetHandler();
  EXPECT_EQ(targets.GetTargetIndex(DropCollect), 1);

  targets.AddTargetCount(DropCollect, 9);
  targets.AddTargetCount(DropOut, 1);
  targets.AddPendingTargetCount(Red, Node(1, 1));
  EXPECT_FALSE(Board().IsBoardActiveRectChange());
  targets.AddPendingTargetCount(Red, Node(2, 1));
  EXPECT_TRUE(Board().IsBoardActiveRectChange());
  EXPECT_FALSE(Board().IsBoardTargetWillComplete());
  EXPECT_EQ(targets.GetTargetCounter(Red), 7);

  targets.PushPendingTargetCount(Red, Node(1, 1));
  targets.PushPendingTargetCount(Red, Node(1, 1));  // announced only once
  EXPECT_EQ(targets.GetTargetCounter(Red), 6);
  EXPECT_TRUE(targets.ChangeBlockStatusForTarget(Red, Cell(2, 1), 1));
  EXPECT_EQ(Board().GetSubRegionTargets(1), std::vector<LevelData::LevelTarget>({{Red, 4}, {DropCollect, 0}}));
}
