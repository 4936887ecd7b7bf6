#include "puzzle/Beside.h"
#include "puzzle/elements/covers/JigsawBoardManager.h"
#include "puzzle/elements/covers/PopsicleGenerator.h"
#include "puzzle/elements/layers/PanStateManager.h"
#include "puzzle/elements/powers/PuzzlePowerManager.h"

namespace {
using Layer = PopableElementType;
using CoversTest = BesideTest;

TEST_F(CoversTest, MatchPeelsAdjacentWallpaperRun) {
  StartLevel(WithCakes(R"(
    pieces            layers
      o o r o o o o   . . . w w w .
      r r g o o o |   . . . w w w .)"));
  auto corners = [] {
    return std::ranges::count_if(Board().PanStateManager()->GameStateDic,
                                 [](const auto& pans) { return pans.Has("WallPaperPan"); });
  };
  EXPECT_EQ(corners(), 2);
  Match();
  for (int x : {4, 5, 6})
    EXPECT_EQ(std::pair(Cell(x, 1).IsWallPaperStayingBlock(), Cell(x, 2).IsWallPaperStayingBlock()),
              std::pair(false, true));
  EXPECT_EQ(corners(), 0);
  EXPECT_EQ(Hits().substr(8), "___..._");  // the cakes below the wallpaper were not hit
}

TEST_F(CoversTest, PlanePeelsOneWallpaperSheet) {
  StartLevel(WithCakes(R"(
    targets Nut
    pieces            layers
      o o o o o o o   . . . . . . .
      + o o N N N |   . . . w w w .)"));
  Swap({1, 1}, {1, 1});
  EXPECT_EQ(CountOf(Layer::WallPaper), 2);
}

TEST_F(CoversTest, PlaneBombAndSuperHammerPeelWallpaperBothWays) {
  std::string papered = WithCakes(R"(
    targets Nut
    pieces                        layers
      o o o o o o o o o o o o o   . . . . . . . . . . . . .
      + @ o o o o o o N o o o |   . . . . . w w w w w w w .)");
  StartLevel(papered);
  Swap({1, 1}, {2, 1});
  EXPECT_EQ(CountOf(Layer::WallPaper), 0) << Board().ToString();

  StartLevel(papered);
  ASSERT_TRUE(Scene().PuzzleItemMag()->TryUsePuzzleItem(PuzzlePowerType::SuperHammer, &Cell(9, 1)));
  Frames(240);
  EXPECT_EQ(CountOf(Layer::WallPaper), 0);
}

TEST_F(CoversTest, MatchDelayedByFoodBagWinsAfterLastMove) {
  StartLevel(R"(
    moves 1
    colours r g b y
    targets ClearIce
    sequence 1: r, g, b, y
    generators 1
    pieces     layers
      r r g b  . fi . .
      b y r g  . .  . .
      g b y y  . .  . .)");
  Swap({3, 3}, {3, 2});
  EXPECT_TRUE(Game().Level->TrueForWin()) << Board().ToString();
}

TEST_F(CoversTest, PopsicleCountsWhenLastIceLayerBreaks) {
  StartLevel(WithCakes(R"(
    targets FindHidden 5
    pieces        layers
      o o r o o   .   .   .   .   .
      r r g b |   ih1 ih1 ih2 ih2 .)"));
  Match();
  EXPECT_EQ(Scene().GetTargetCount(GameTargetType::FindHidden), 4);
  Hit(4, 1);
  EXPECT_EQ(Scene().GetTargetCount(GameTargetType::FindHidden), 3);
}

TEST_F(CoversTest, PopsicleUncoveredByFirstFillCounts) {
  StartLevel(WithCakes(R"(
    targets FindHidden
    pieces       layers
      o o r o o   .   .   .   .   .
      r r _ o |   ih1 ih1 .   ih2 .)"));
  EXPECT_EQ(Scene().GetTargetCount(GameTargetType::FindHidden), 1);
}

TEST_F(CoversTest, PopsiclePlacementBacktracksAndPlacesAllOrNone) {
  int most = 0;
  for (int seed = 1; seed < 9; ++seed) {
    Open("popsicles 2x1 2x1\npieces layers\n  . . . .   i i i i", seed);
    EXPECT_EQ(CountOf(Layer::Hidden), 4);
    EXPECT_EQ(Cell(1, 1).BlockGroupID + Cell(4, 1).BlockGroupID, -21);
    most = std::max(most, PopsicleGenerator::TriedAnchorCount());
    Open("popsicles 2x1\npieces layers\n  . . . .   ih1 ih1 i i", seed);
    EXPECT_EQ(Cell(2, 1).BlockGroupID, 1) << "a random popsicle lies on a drawn one";
  }
  EXPECT_GT(most, 4);  // without moving a popsicle again, the search tries at most 4 places
  Open("popsicles 2x1 2x1\npieces layers\n  . . . .   i i i in");
  EXPECT_EQ(CountOf(Layer::Hidden), 0);
}

TEST_F(CoversTest, ImpossiblePopsiclePlacementIsAborted) {
  std::string level = "popsicles 2x1 2x1 2x1 2x1 2x1 2x1 2x1 9x1\npieces layers";
  for (int row = 0; row < 6; ++row) level += "\n  . . . . . .   i i i i i i";
  Open(level);
  EXPECT_EQ(CountOf(Layer::Hidden), 0);
  EXPECT_GT(PopsicleGenerator::TriedAnchorCount(), 1000);
}

TEST_F(CoversTest, JigsawsFillInNumberOrderAndVanishWhenComplete) {
  StartLevel(WithCakes(R"(
    pieces                   layers
      o  o  Jr o o o o o o   . . . . .  .  .  .  .
      Jr Jr g  o b y b y |   . . . . z2 z2 z1 z1 .)"));
  Match();
  EXPECT_EQ(std::pair(Cell(5, 1).IsJigsawBoardBlock(), Cell(7, 1).IsJigsawBoardBlock()), std::pair(true, false));
  EXPECT_EQ(CountOf(Layer::JigsawBoard), 2);
  EXPECT_EQ(Node(7, 1)->Value, NodeValue::Blue);  // the piece below the jigsaw board was not hit
  ExpectNothingLocked();
}

TEST_F(CoversTest, FinalPopFillsNoJigsawOfNextRegion) {
  StartLevel(WithCakes(R"(
    targets Red 3
    targets Nut 1
    pieces                layers                regions
      o o  r  o  o o o o   . . . . . .  . .   1 1 1 1 2 2 2 2
      r r  g  Jy o N b |   . . . . . z1 . .   1 1 1 1 2 2 2 2)"));
  Match();
  EXPECT_EQ(CountOf(NodeType::JigsawPiece), 0);
  Board().JigsawManager()->AddOnePiece({}, false);
  Frames(10);
  WaitUntilIdle();
  EXPECT_EQ(CountOf(Layer::JigsawBoard), 0);
}

}  // namespace
