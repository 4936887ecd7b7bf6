#include "puzzle/Level.h"
#include "puzzle/elements/TargetToNodeTypeConfiguration.h"

using TargetTest = LevelTest;

TEST_F(TargetTest, TargetsCountForCurrentRegionButCollectiblesForLast) {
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
  targets.PushPendingTargetCount(Red, Node(1, 1));  // ignored, because the first call has already counted this piece
  EXPECT_EQ(targets.GetTargetCounter(Red), 6);
  EXPECT_TRUE(targets.ChangeBlockStatusForTarget(Red, Cell(2, 1), 1));
  EXPECT_EQ(Board().GetSubRegionTargets(1), std::vector<LevelData::LevelTarget>({{Red, 4}, {DropCollect, 0}}));

  Board().ChangeActiveRect();
  targets.PushPendingTargetCount(Red, Node(2, 1));
  EXPECT_EQ(Board().GetSubRegionTargets(0)[0].Count, 0) << "a piece on its way counted for the wrong region";
  EXPECT_EQ(targets.GetRemainingTargetCount(Red), 4);
}

TEST_F(TargetTest, SpecialPieceCountsForTargetOfCurrentRegion) {
  Open(R"(
    targets ItemHV 1
    targets ItemAnyItem 1
    pieces    regions
      - K       1 1
      K K       2 2)");
  auto counts = [] { return TargetToNodeTypeConfiguration::GetTargetType(Node(1, 2)); };
  EXPECT_EQ(counts(), GameTargetType::ItemHV);
  Board().ChangeActiveRect();
  EXPECT_EQ(counts(), GameTargetType::ItemAnyItem);
}
