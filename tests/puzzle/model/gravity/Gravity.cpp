// Tests how pieces fall. Most boards use nuts and rocks, because they fall like other pieces but never match. Pieces
// already fall during the opening of a level, so most tests don't wait for its end.
#include "PuzzleDumpInfo.pb.h"
#include "engine/files/text/Text.h"
#include "framework/random/TesselRandom.h"
#include "puzzle/Level.h"
#include "puzzle/model/gravity/PuzzleBlockDropGenerator.h"
#include "puzzle/model/gravity/PuzzleBlockDropNodeFinder.h"
#include "puzzle/model/gravity/PuzzleBlockNodeGenerator.h"
#include "puzzle/model/nodes/NodeFactory.h"
#include "puzzle/view/board/GamePuzzleBlock.h"
#include "puzzle/view/board/GamePuzzleScene.h"
#include "puzzle/view/nodes/GamePuzzleNode.h"

class GravityTest : public LevelTest {
 protected:
  /// Waits until no piece moves. Returns how many frames that took.
  int Rest() {
    int frames = 0;
    // These frames give a fall time to start, because a board that is still idle would end the
    // wait at once. They are not in the count, which goes up with each check.
    Frames(5);
    Await([&] { return ++frames, Scene().IsSceneIdle(); });
    return frames;
  }
  static NodeType TypeAt(int x, int y) { return Node(x, y) ? Node(x, y)->Type : NodeType::None; }
};

// Rows are written from the top, while y counts from 1 at the bottom. So B lands at y = 1 with the
// nut above it, and the generator then adds R and M from its sequence.
TEST_F(GravityTest, AColumnFallsInOrderAndIsRefilledFromItsGenerator) {
  Open(R"(
    sequence 1: R, M
    generators 1
    pieces
      N
      B
      _
      _)");
  Rest();
  EXPECT_EQ(std::vector({TypeAt(1, 1), TypeAt(1, 2), TypeAt(1, 3), TypeAt(1, 4)}),
            std::vector({NodeType::PropBlocker, NodeType::Nut, NodeType::DogRock, NodeType::MusicBox}));
  for (int y = 1; y <= 4; ++y)
    EXPECT_EQ(Vector2(Node(1, y)->SceneNode->GetTransform()->LocalPosition()), Cell(1, y).SceneBlock->Centre);
  EXPECT_EQ(Allocations([&] { Board().UpdateBlocks(0.02f); }), 0);

  Node(1, 1)->Die();
  Frames();
  EXPECT_FALSE(Scene().IsSceneIdle());
  Rest();
  EXPECT_EQ(TypeAt(1, 1), NodeType::Nut);
  // The sequence has only two entries and both have been used, so the third draw starts again with
  // R.
  EXPECT_EQ(TypeAt(1, 4), NodeType::DogRock);
}

TEST_F(GravityTest, PiecesSlideInUnderAHoleFromBothSidesInTurn) {
  OpenWithoutRefill(R"(
    pieces
      # # #
      N # R
      K _ K)");
  Rest();
  for (int turn = 0; turn < 3; ++turn) {
    NodeType last = TypeAt(2, 1);
    // Refills the side that the last piece came from. Both sides then offer a piece, so only the
    // rule of turns can decide which one slides in.
    Cell(last == NodeType::Nut ? 1 : 3, 2).ExecuteKey({last, NodeValue::None}, true);
    Node(2, 1)->Die();
    Rest();
    EXPECT_EQ(TypeAt(2, 1), last == NodeType::Nut ? NodeType::DogRock : NodeType::Nut);
  }
}

// The rock falls from (2, 4) to (2, 1), although the nut at (1, 2) could slide there. On the
// second board the nut could fall to (1, 1) or slide to (2, 1), and must fall.
TEST_F(GravityTest, StraightFallHasPriorityOverDiagonalSlide) {
  OpenWithoutRefill(R"(
    pieces
      # #
      # R
      # _
      N _
      K _)");
  Rest();
  EXPECT_EQ(TypeAt(2, 1), NodeType::DogRock);
  EXPECT_EQ(TypeAt(1, 2), NodeType::Nut);

  OpenWithoutRefill(R"(
    pieces
      # #
      N #
      _ _)");
  Rest();
  EXPECT_EQ(TypeAt(1, 1), NodeType::Nut);
}

TEST_F(GravityTest, WallsChainsAndLocksHoldAPiece) {
  OpenWithoutRefill(R"(
    pieces          layers
      # # # # #       # # # # #
      N # N # N       _ # c # .
      _ # _ # _       . # . # .)");
  // Locks are counted: two locks and one unlock still leave one, so the cell takes no piece. The
  // lock that is left also keeps the scene from becoming idle.
  Cell(5, 1).Lock(true);
  Cell(5, 1).Lock(true);
  Cell(5, 1).Lock(false);
  Frames(40);
  EXPECT_FALSE(Node(1, 1) || Node(3, 1) || Node(5, 1));
  EXPECT_FALSE(Scene().IsSceneIdle());
  Cell(5, 1).Lock(false);
  Rest();
  EXPECT_TRUE(Node(5, 1));
}

// The nut falls to (1, 1), enters the teleport there, comes out at (3, 2) and falls on to (3, 1).
// Its speed must not depend on how large the board is in the scene.
TEST_F(GravityTest, TeleportTakesSameFramesAtEveryBoardScale) {
  std::vector<int> frames;
  for (float scale : {1.f, 0.013f}) {
    OpenWithoutRefill(R"(
      pieces      ways
        # # #       # # #
        N # _       . # O1
        _ # _       I1 # .)");
    Scene().SceneView()->BoardGroupRoot->SetLocalScale({scale, scale, scale});
    EXPECT_EQ(Cell(1, 1).GetTeleportInDir(), PuzzleDir::Down);
    EXPECT_EQ(Cell(3, 2).GetTeleportOutDir(), PuzzleDir::Up);
    frames.push_back(Rest());
    ASSERT_EQ(TypeAt(3, 1), NodeType::Nut);
    EXPECT_EQ(Node(3, 1)->SceneNode->GetTransform()->LocalScale(), Vector3(1, 1, 1));
  }
  EXPECT_EQ(frames[0], frames[1]);
}

TEST_F(GravityTest, CircularTeleportsHaveNoDirectionAndFiniteDropPath) {
  auto& board = PrepareLevel("pieces\n  # # #\n  _ # _")->Boards[0];
  // With the priorities cleared, the teleports are the way on. Each of the two cells is the
  // entrance of one and the exit of the other, so the path would never end without the limit of
  // 100 cells.
  for (LevelData::BlockData& cell : board.PuzzleBlocks) cell.dropPrioritys.clear();
  board.GetBlock(1, 1)->TeleportInGroup = board.GetBlock(3, 1)->TeleportOutGroup = 1;
  board.GetBlock(3, 1)->TeleportInGroup = board.GetBlock(1, 1)->TeleportOutGroup = 2;
  Enter();
  EXPECT_EQ(Cell(1, 1).GetTeleportInDir(), PuzzleDir::None);
  EXPECT_EQ(Cell(1, 1).GetTeleportOutDir(), PuzzleDir::None);
  EXPECT_EQ(PuzzleBlockInstance::GetDropPath(Cell(1, 1), Board().Blocks(), true, false).size(), 100u);
}

TEST_F(GravityTest, DropPathDoesNotSlideAfterStraightFall) {
  OpenWithoutRefill(R"(
    pieces
      # #
      N #
      N #
      # N)");
  // The path may lead to occupied cells. From (1, 3) it ends after the fall to (1, 2), although a
  // path that starts at (1, 2) slides to (2, 1).
  EXPECT_EQ(PuzzleBlockInstance::GetDropPath(Cell(1, 3), Board().Blocks(), true, false), BlockList{&Cell(1, 2)});
  EXPECT_EQ(PuzzleBlockInstance::GetDropPath(Cell(1, 2), Board().Blocks(), true, false), BlockList{&Cell(2, 1)});
}

TEST_F(GravityTest, ExhaustedGeneratorDrawsNothingAndBoardBecomesIdle) {
  Open(R"(
    set 1: N
    generators 1
    in-all N 1
    pieces
      _
      _)");
  Rest();
  auto draws = [] {
    return std::pair(MarlowFramework::TesselRandom::GetRandomState().lastvalue(),
                     NodeFactory::GetRandomState().lastvalue());
  };
  auto before = draws();
  Frames(10);
  // The one nut that the level allows has already fallen. The generator must not keep drawing from
  // either random state just because the cell below it is empty.
  EXPECT_EQ(draws(), before);
  EXPECT_TRUE(Node(1, 1));
  EXPECT_FALSE(Node(1, 2));
}

TEST_F(GravityTest, GeneratorWithoutDropSetIsLoggedOnceAndSkipped) {
  PrepareLevel("set 1: N\ngenerators 1\npieces\n  _ R")->Boards[0].GetBlock(1, 2)->DropSetId = 7;
  Enter();
  Cell(1, 1).DropNodeFinder->SearchingDroppingNode();
  EXPECT_TRUE(TakeLogged("has no drop set 7"));
  Rest();
  EXPECT_EQ(TypeAt(1, 1), NodeType::Nut);
  EXPECT_FALSE(TakeLogged("has no drop set"));
}

TEST_F(GravityTest, CollectiblesAppearOncePerMoveFromAlternatingSources) {
  OpenWithoutRefill("targets DropCollect 3\ncollectibles 2\nset 1: D1, D2, N\npieces\n  #\n  N");
  PuzzleBlockDropGenerator ration;
  ration.Init(Board().Blocks(), *Board().TargetHandler(), Board().DropProp.Drops);
  // Steps count down from move to move. A source is refused in the move of the last collectible,
  // and also if it gave that one itself. At step 17 a collectible has just left, so source 1 has
  // to wait until step 16.
  auto takes = [&](int id, int step) { return ration.CanDropCollect(id, step) && (ration.UseDrop(id, step), true); };
  EXPECT_TRUE(takes(1, 20));
  EXPECT_FALSE(takes(2, 20));
  EXPECT_FALSE(takes(1, 19));
  EXPECT_TRUE(takes(2, 19));
  EXPECT_FALSE(takes(1, 18));  // the board has as many collectibles as allowed
  ration.DropCollectDropOut(17);
  EXPECT_FALSE(takes(1, 17));
  EXPECT_FALSE(takes(2, 16));
  EXPECT_TRUE(takes(1, 16));
  ration.DropCollectDropOut(15);
  EXPECT_FALSE(takes(2, 14));  // all collectibles that the target needs have appeared
}

TEST_F(GravityTest, ACollectibleLeavesAtItsExitAndCounts) {
  OpenWithoutRefill(R"(
    targets DropCollect 2
    pieces    ways
      #         #
      D         .
      _         x)");
  Frames(30);
  EXPECT_FALSE(Node(1, 1));
  EXPECT_EQ(Scene().GetTargetCount(GameTargetType::DropCollect), 1);
}

TEST_F(GravityTest, CircularCollectiblePathEndsWithoutCounting) {
  auto& board = PrepareLevel("pieces\n  # #\n  D D")->Boards[0];
  board.GetBlock(1, 1)->dropPrioritys = {{PuzzleDir::Right, DropPriorityType::High}};
  board.GetBlock(2, 1)->dropPrioritys = {{PuzzleDir::Left, DropPriorityType::High}};
  board.SubLevelDatas[0].Targets.push_back({GameTargetType::DropOut, 5});
  Enter();
  Node(1, 1)->CheckDropOutFromSubLevel(&Cell(1, 1));
  EXPECT_EQ(Scene().GetTargetCount(GameTargetType::DropOut), 5);
}

TEST_F(GravityTest, CollectiblesInColumnCountOnceWhenFirstLeavesRegion) {
  OpenWithoutRefill(R"(
    targets DropOut 3
    targets Egg 1
    pieces    regions
      #         1
      D         1
      D         1
      _         1
      K         2)");
  Rest();
  EXPECT_EQ(Scene().GetTargetCount(GameTargetType::DropOut), 1);
  // Both collectibles have counted, 3 - 2 = 1, although the upper one still lies on the lower one.
  // Checking the lower one again must not count it twice.
  Node(1, 2)->CheckDropOutFromSubLevel(&Cell(1, 2));
  EXPECT_EQ(Scene().GetTargetCount(GameTargetType::DropOut), 1);
}

TEST_F(GravityTest, CollectibleCountsOnlyBeforeTheTeleportOutOfItsRegion) {
  // The teleport leads from column 1 to column 2. With "1 2" its exit is in another region, so the
  // collectible counts and 2 are left. With "1 1" the exit is in the same region and all 3 are
  // left.
  for (auto [regions, left] : {std::pair("1 2", 2), std::pair("1 1", 3)}) {
    OpenWithoutRefill(Format(R"(
      targets DropOut 3
      targets Egg 1
      pieces      ways        regions
        # # #     #  #  #     {0} 2
        D # K     .  #  .     {0} 2
        _ K K     I1 O1 .     {0} 2)",
                             regions));
    Rest();
    EXPECT_EQ(Scene().GetTargetCount(GameTargetType::DropOut), left) << Board().ToString();
  }
}
