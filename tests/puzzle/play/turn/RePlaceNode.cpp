#include "puzzle/play/turn/RePlaceNode.h"

#include "PuzzleDumpInfo.pb.h"
#include "framework/random/TesselRandom.h"
#include "puzzle/Level.h"
#include "puzzle/model/shapes/PotentialPopGroup.h"
#include "puzzle/model/shapes/PuzzlePopGroupChanger.h"

namespace {

class RePlaceNodeTest : public LevelTest {
 protected:
  static NodeList Pieces() {
    NodeList pieces;
    for (PuzzleBlockInstance* block : Board().ActiveBlocks())
      if (block->IsSceneBlock()) pieces.push_back(block->StayingNode);
    return pieces;
  }

  static constexpr const char* Stuck = R"(
    pieces        layers
      r g b r g   . . . . .
      g b r g b   . . . . .
      b r g b r   . . c . .
      r g b r N   . . . . .)";
};

TEST_F(RePlaceNodeTest, ReshuffleCreatesMoveFromMovablePieces) {
  for (int seed = 1; seed <= 6; ++seed) {
    Open(Stuck, seed);
    NodeList before = Pieces();
    PuzzleNodeInstance *chained = Node(3, 2), *nut = Node(5, 1);
    ASSERT_FALSE(PotentialPopGroup::GetPotentialSwitch(Board()));
    Await([] { return PotentialPopGroup::GetPotentialSwitch(Board()).has_value(); });

    SCOPED_TRACE(Board().ToString());
    EXPECT_TRUE(Scene().IsBusy()) << "the turn ended before the pieces had reached their cells";
    EXPECT_TRUE(std::ranges::is_permutation(Pieces(), before));
    EXPECT_EQ(Node(3, 2), chained);
    EXPECT_EQ(Node(5, 1), nut);
    for (PuzzleNodeInstance* node : Pieces()) {
      EXPECT_EQ(node->StayingBlock->StayingNode, node);
      EXPECT_FALSE(PuzzlePopGroupChanger::Instance()->HasGroup(*node->StayingBlock, true));
    }
    WaitUntilIdle();
    EXPECT_EQ(MovesLeft(), 50);
  }
}

TEST_F(RePlaceNodeTest, BoardWithoutThreeEqualColoursKeepsPiecesAndLoses) {
  Open("pieces\n  r g b\n  g b r");
  NodeList before = Pieces();
  Await([] { return Game().IsGameEnd(); });
  EXPECT_EQ(Pieces(), before);
  EXPECT_FALSE(Game().Level->TrueForWin());
}

TEST_F(RePlaceNodeTest, PiecesWithoutAColourMakeNoMove) {
  Open("pieces\n  r N g N\n  N g N b");
  EXPECT_FALSE(Board().HasMoveOrLegalShuffle());
  Await([] { return Game().IsGameEnd(); });
}

TEST_F(RePlaceNodeTest, CheckForLegalShuffleDoesNotChangeBoard) {
  Open("pieces\n  r g b\n  g b r\n  b r g");
  const NodeList before = Pieces();
  const std::string random = MarlowFramework::TesselRandom::GetRandomState().SerializeAsString();
  ASSERT_FALSE(PotentialPopGroup::GetPotentialSwitch(Board()));
  EXPECT_TRUE(Board().HasMoveOrLegalShuffle());
  EXPECT_EQ(Pieces(), before);
  EXPECT_EQ(MarlowFramework::TesselRandom::GetRandomState().SerializeAsString(), random);
}

TEST_F(RePlaceNodeTest, LastReshuffleAttemptAcceptsReadyMatch) {
  Open("pieces\n  r g b\n  g b r\n  b r g");
  for (PuzzleNodeInstance* node : Pieces()) node->Value = NodeValue::Red;
  EXPECT_TRUE(RePlaceNode::GetLegalReplace(Board()));
  EXPECT_EQ(std::ranges::count(Pieces(), nullptr), 0);
}

TEST_F(RePlaceNodeTest, BoardWithMoveIsNotReshuffled) {
  StartLevel("pieces\n  r g b\n  g b -");
  NodeList before = Pieces();
  Frames(600);
  EXPECT_EQ(Pieces(), before);
  EXPECT_FALSE(Game().IsGameEnd());
}

}  // namespace
