/*
 * Plays swaps on small boards and checks which cells, layers and targets the resulting matches
 * reach. Cakes, written as o, fill cells around many of the matches, so Hits can show how often
 * each neighbour was hit. The last test needs no board and asks PopingHelper directly which layers
 * shield the ones below.
 */
#include "puzzle/Cakes.h"
#include "puzzle/model/layers/PuzzleState.h"
#include "puzzle/model/pops/PopingHelper.h"
#include "puzzle/model/pops/PuzzlePoppingMethod.h"

namespace {

using Layer = PopableElementType;

class MatchesTest : public CakesTest {
 protected:
  /// Returns the hit points of this layer on a cell, or 0 if the cell has no such layer.
  static int LifeOf(Layer type, int x, int y) {
    IPoppable* layer = Cell(x, y).PuzzleStatuses.Find(type);
    return layer ? layer->AsState()->Life : 0;
  }
  static bool HasGrass(int x, int y) { return Cell(x, y).PuzzleStatuses.Contains(Layer::Grass); }
};

TEST_F(MatchesTest, MatchOfThreeHitsNeighboursOnceAndCounts) {
  StartLevel(WithCakes(R"(
    targets Red 10
    pieces
      o o o o o
      o r r g o
      o o o r o
      o o o o o)"));
  Swap({4, 2}, {4, 3});
  // Rows run from the top. The three _ in the second row are the match, each cake beside it was
  // hit once, and the _ in the third row is the green piece that was swapped down.
  EXPECT_EQ(Hits(), ".111./1___1/.11_./.....");
  EXPECT_EQ(Scene().GetTargetCount(GameTargetType::Red), 7);
  EXPECT_EQ(MovesLeft(), 49);
  ExpectNothingLocked();
}

TEST_F(MatchesTest, SwapNeedsThreePiecesThatDoNotMove) {
  // The swap completes a row of four red pieces. One of them is still moving.
  for (auto [moving, movesLeft] : {std::pair(4, 49), std::pair(2, 50)}) {
    StartLevel("pieces\n  r r b r\n  b y r g\n  y b g y");
    Node(moving, 3)->Lock();  // a locked piece can't pop, like a falling one
    StartSwap({3, 3}, {3, 2});
    Frames(30);
    EXPECT_EQ(MovesLeft(), movesLeft) << "moving piece in column " << moving;
  }
}

TEST_F(MatchesTest, AShapeLeavesItsSpecialPieceWhereTheSwapEnded) {
  struct Case {
    const char* rows;
    NodeType item;
  };
  // The red piece at (3, 2) is swapped down into the bottom row.
  for (Case one : {Case{"o o o o o\n  o o r o o\n  o r g r r", NodeType::V1},
                   Case{"o o o o o\n  o o r o o\n  r r g r r", NodeType::All},
                   Case{"o o o o o\n  o o r o o\n  o r g r o", NodeType::None}}) {
    StartLevel(WithCakes(std::string("targets Red 20\npieces\n  ") + one.rows));
    Swap({3, 2}, {3, 1});
    int items = Board().GetActiveItemBlocks(NodeType::None).size();
    EXPECT_EQ(items, one.item != NodeType::None) << Board().ToString();
    if (items) EXPECT_EQ(Node(3, 1)->Type, one.item);
    // Each r in the rows belongs to the match, so 4, 5 and 3 red pieces count, including the one
    // whose cell gets the special piece.
    EXPECT_EQ(Scene().GetTargetCount(GameTargetType::Red), 20 - std::ranges::count(std::string(one.rows), 'r'));
    ExpectNothingLocked();
  }
}

TEST_F(MatchesTest, FallingMatchCreatesSpecialPieceInFirstChangeableCell) {
  // The swap completes a green column. When that has popped, the red piece above it falls into the gap in the bottom
  // row, and completes a row of four.
  for (auto [layer, x] : {std::pair(".", 2), std::pair("c", 3)}) {
    StartLevel(WithCakes(std::string(R"(
      pieces        layers
        o o o o o   . . . . .
        o o r o o   . . . . .
        o o g o o   . . . . .
        o o y g o   . . . . .
        r r g r o   . )") +
                         layer + " . . ."));
    Swap({4, 2}, {3, 2});
    ASSERT_TRUE(Node(x, 1)) << Board().ToString();
    EXPECT_EQ(Node(x, 1)->Type, NodeType::V1) << Board().ToString();
  }
}

TEST_F(MatchesTest, LayersTakeAHitFromTheTopDown) {
  StartLevel(WithCakes(R"(
    targets ClearIce 9, Jelly 9
    pieces        layers
      o o o o o   .  .  . .  .
      b y r o o   j  ic . .  .
      r r g b o   ic i2 . j2 .)"));
  PuzzleNodeInstance* chained = Node(1, 1);
  Swap({3, 2}, {3, 1});

  EXPECT_EQ(LifeOf(Layer::Chain, 1, 1), 0);
  EXPECT_EQ(Node(1, 1), chained) << "the piece below the chain was hit";
  EXPECT_EQ(LifeOf(Layer::Ice, 1, 1), 1) << "the ice below the chain was hit";
  EXPECT_EQ(LifeOf(Layer::Jelly, 1, 2), 1) << "the jelly was hit although the piece stays";
  EXPECT_EQ(LifeOf(Layer::Ice, 2, 1), 1);
  EXPECT_EQ(LifeOf(Layer::Chain, 2, 2), 1) << "a match next to a chain broke the chain";
  EXPECT_EQ(LifeOf(Layer::Jelly, 4, 1), 1) << "a match next to jelly did not hit the jelly once";
  // Ice counts for each hit, here from 2 to 1 in (2, 1), so 9 - 1 = 8. Jelly counts only when it
  // is gone, and (4, 1) still has one hit point.
  EXPECT_EQ(Scene().GetTargetCount(GameTargetType::ClearIce), 8);
  EXPECT_EQ(Scene().GetTargetCount(GameTargetType::Jelly), 9);
  ExpectNothingLocked();
}

TEST_F(MatchesTest, APieceThatJellySetsFreeMatchesAtOnce) {
  StartLevel(WithCakes(R"(
    targets Blue 9, Jelly 9
    pieces          layers
      o o o o o o   . . . . . .
      o o r o o o   . . . . . .
      r r g b b b   . . . j . .)"));
  // The red match breaks the jelly in (4, 1). Until then the jelly keeps the blue piece there out
  // of a match, so the blue row doesn't pop at the start.
  Swap({3, 2}, {3, 1});
  EXPECT_EQ(Scene().GetTargetCount(GameTargetType::Jelly), 8);
  EXPECT_EQ(Scene().GetTargetCount(GameTargetType::Blue), 6);
}

TEST_F(MatchesTest, GrassSpreadsOverAMatchUnlessAThickChainHoldsIt) {
  for (auto [layer, spreads] : {std::pair("g", true), std::pair("gc", true), std::pair("gc2", false)}) {
    StartLevel(WithCakes(std::string(R"(
      targets ClearGrass 9
      pieces    layers
        o o o   . . .
        o o r   . . .
        r r g   )") + layer +
                         " . ."));
    Swap({3, 2}, {3, 1});
    // The match breaks a chain of 1, and the grass under it spreads. A chain of 2 keeps one hit
    // point and holds the grass back. Two new cells make 9 - 2 = 7.
    EXPECT_EQ(HasGrass(2, 1) && HasGrass(3, 1), spreads) << layer;
    EXPECT_FALSE(HasGrass(2, 2));
    EXPECT_EQ(Scene().GetTargetCount(GameTargetType::ClearGrass), spreads ? 7 : 9);
  }
}

TEST_F(MatchesTest, RocketSpreadsGrassAndBreaksCrossedWalls) {
  StartLevel(WithCakes(R"(
    pieces        layers
      o o o o o   . . .  . .
      - r g b y   . . g_ [ .)"));
  // Swapping a cell with itself fires the rocket in place. On its way right it picks up the grass
  // at (3, 1), so only the cells after that one get grass.
  Swap({1, 1}, {1, 1});
  EXPECT_FALSE(HasGrass(2, 1));
  EXPECT_TRUE(HasGrass(4, 1) && HasGrass(5, 1));
  EXPECT_TRUE(Cell(4, 1).CanMoveInDir(PuzzleDir::Left));
  EXPECT_FALSE(Cell(3, 1).CanMoveInDir(PuzzleDir::Down));
}

TEST(PopingHelper, HitResultOfUpperLayerDecidesShielding) {
  struct Case {
    Layer above;
    PopResult result;
    Layer below;
    bool reached;
  };
  using enum PopResult;
  // A destroyed chain still shields the piece, but not the grass. JigsawBoard works the other way
  // round: it shields the brick when destroyed, and lets the hit through to the piece when not.
  for (Case one :
       {Case{Layer::Chain, Destroy, Layer::Node, false}, Case{Layer::Chain, Destroy, Layer::Grass, true},
        Case{Layer::Chain, NotDestroy, Layer::Grass, false}, Case{Layer::Jelly, NotDestroy, Layer::Cracker, true},
        Case{Layer::JigsawBoard, Destroy, Layer::Brick, false}, Case{Layer::JigsawBoard, NotDestroy, Layer::Node, true},
        Case{Layer::WallPaper, NotPop, Layer::NoHidden, true}, Case{Layer::Ice, NotDestroy, Layer::Hidden, false},
        Case{Layer::Ice, Destroy, Layer::Hidden, true}, Case{Layer::Node, NotPop, Layer::WaterDrop2, false}}) {
    PuzzlePoppingMethod hit;
    hit.HadPop(one.above, one.result);
    EXPECT_EQ(PopingHelper::CanPopWithPopMethod(hit, one.below), one.reached)
        << static_cast<int>(one.above) << " over " << static_cast<int>(one.below);
  }
}

}  // namespace
