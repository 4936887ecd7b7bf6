#include "puzzle/Beside.h"
#include "puzzle/elements/thrown/PaintDropManager.h"
#include "puzzle/model/layers/PuzzleState.h"
#include "puzzle/view/layers/GameStateWaterDrop.h"

namespace {
using Layer = PopableElementType;
using ThrowersTest = BesideTest;

TEST_F(ThrowersTest, LauncherWithoutFreeCellWaitsWithoutBlockingTurn) {
  StartLevel(WithCakes("water-drops 2\npieces\n  o o o o o o o\n  b o | L1 o o |"));
  Hit(4, 1);
  Swap({3, 1}, {3, 1});  // the turn must end, although the launcher is still waiting for a free cell
  EXPECT_EQ(Node(4, 1)->HitPoint(), 0);
  EXPECT_EQ(CountOf(Layer::WaterDrop), 0);
  Put(6, 2, NodeType::Normal, NodeValue::Blue);
  Frames(120);
  EXPECT_EQ(CountOf(Layer::WaterDrop), 2);
  EXPECT_EQ(Node(4, 1)->HitPoint(), 3);

  for (int hit = 0; hit < 3; ++hit) Hit(4, 1);
  ASSERT_EQ(Node(4, 1)->HitPoint(), 0);
  Leave();  // leaves the level while the launcher is waiting
  Frames(30);
}

TEST_F(ThrowersTest, TheCellLauncherThrowsNoMoreThanTheLevelNeeds) {
  StartLevelWithPieces("o o o", "W o |", "targets WaterDrop2 2");
  for (int hit = 0; hit < 4; ++hit) Hit(4, 1);
  EXPECT_EQ(CountOf(Layer::WaterDrop2), 2);
  EXPECT_EQ(Node(4, 1)->HitPoint(), 1);
}

TEST_F(ThrowersTest, LauncherLimitCountsOnlyDropsOfCurrentRegion) {
  using enum GameTargetType;
  StartLevel(WithCakes(R"(
    targets WaterDrop2 1
    targets WaterDrop2 2
    pieces layers regions
      W r    . .    1 1
      b g    D .    2 2)"));
  EXPECT_TRUE(Board().CanGenerateTarget(WaterDrop2));
  Board().ChangeActiveRect();
  Board().GenerateTarget(WaterDrop2);
  EXPECT_FALSE(Board().CanGenerateTarget(WaterDrop2));
  Put(1, 1, NodeType::Foam);  // foam replaces the launched drop, so a new drop is allowed
  EXPECT_TRUE(Board().CanGenerateTarget(WaterDrop2));
}

TEST_F(ThrowersTest, LastHitThrowsBoxContentsAndResetsReusableBox) {
  for (auto [box, left] : {std::pair("S2:1", 0), std::pair("U2:1", 1)}) {
    StartLevelWithPieces("o o o", box + std::string(" o |"), "set 1: @, N");
    Hit(4, 1);
    EXPECT_EQ(CountOf(NodeType::Nut), 0);
    Hit(4, 1);
    EXPECT_EQ(std::pair(CountOf(NodeType::Nut), CountOf(NodeType::Area3)), std::pair(1, 1));
    EXPECT_EQ(CountOf(NodeType::SurpriseBox) + CountOf(NodeType::Jupiter), left);
    if (left) EXPECT_EQ(Node(4, 1)->HitPoint(), 2);
    ExpectNothingLocked();
  }
}

TEST_F(ThrowersTest, BoxWithoutDropSetBreaksWithoutThrowingPieces) {
  Ref<GameData> level = PrepareLevel(WithCakes("set 1: N\npieces\n  o o r o o\n  r r g S:1 |"));
  level->Boards[0].DropSet.Drops.clear();
  Enter();
  SkipOpening();
  Match();
  EXPECT_EQ(CountOf(NodeType::SurpriseBox) + CountOf(NodeType::Nut), 0);
  EXPECT_TRUE(TakeLogged("has no drop set"));
}

TEST_F(ThrowersTest, TheTurnWaitsForPaintToColourThreePieces) {
  StartLevel(WithCakes("pieces\n  o  o o o o o o o o\n  Pr o g o b o y o |"));
  Hit(1, 1);
  for (int x : {3, 5, 7}) EXPECT_EQ(Node(x, 1)->Value, NodeValue::Red);
  EXPECT_FALSE(Board().PaintManager()->HaveFlyingDrop());
}

TEST_F(ThrowersTest, ADropThatIsHitInFlightStillCounts) {
  StartLevel(WithCakes("water-drops 1\ntargets WaterDrop 5\npieces\n  o  o o o o\n  L1 o g o |"));
  PuzzlePopGroupSelf::CreateAndPop(*Node(1, 1), false);
  Frames(25);
  ASSERT_EQ(CountOf(Layer::WaterDrop), 1);
  Hit(3, 1);
  Frames(120);
  EXPECT_EQ(Scene().GetTargetCount(GameTargetType::WaterDrop), 4);
}

TEST_F(ThrowersTest, ReusedWaterDropStartsAtInitialSpeed) {
  StartLevel(WithCakes("water-drops 1\npieces\n  o o o o o o o o o\n  L o _ o o o _ o |"));
  auto chase = [this] {
    Put(3, 1, NodeType::Normal, NodeValue::Green);
    PuzzleNodeInstance& piece = *Node(3, 1);
    Node(1, 1)->SetHitPoint(1);
    PuzzlePopGroupSelf::CreateAndPop(*Node(1, 1), false);
    Frames(25);
    auto drop = piece.PuzzleStatuses.Find(Layer::WaterDrop)->AsState()->SceneState.As<GameStateWaterDrop>();
    Cell(3, 1).Leave();
    Cell(7, 1).Stay(piece);
    int frames = 0;
    Await([&] { return ++frames, !drop->IsFlying(); });
    piece.Die();
    return std::pair(drop.Get(), frames);
  };
  auto first = chase(), second = chase();
  ASSERT_EQ(second.first, first.first);
  EXPECT_NEAR(second.second, first.second, 1);
}

TEST_F(ThrowersTest, ABagShieldsItsPieceForAsManyHitsAsItHasLayers) {
  StartLevel(WithCakes("pieces layers\n  o o o   . . .\n  g o |   f2 . ."));
  for (int bags : {1, 0}) {
    Hit(1, 1);
    Frames(40);
    EXPECT_EQ(std::pair(CountOf(Layer::FoodBag), CountOf(NodeType::Normal)), std::pair(bags, 1));
  }
  Hit(1, 1);
  EXPECT_EQ(CountOf(NodeType::Normal), 0);
}

}  // namespace
