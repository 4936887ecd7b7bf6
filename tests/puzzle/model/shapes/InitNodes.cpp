#include "puzzle/model/shapes/InitNodes.h"

#include "puzzle/Level.h"
#include "puzzle/model/shapes/PotentialPopGroup.h"
#include "puzzle/model/shapes/PuzzlePopGroupChanger.h"

namespace {

class InitNodesTest : public LevelTest {
 protected:
  /// Checks that the board is full, has a possible move but no ready match, and that the counter of normal pieces is
  /// right.
  static void ExpectValidStart() {
    SCOPED_TRACE(Board().ToString());
    int plain = 0;
    for (PuzzleBlockInstance* block : Board().Blocks()) {
      if (!block->IsSceneBlock()) continue;
      ASSERT_TRUE(block->StayingNode);
      EXPECT_FALSE(PuzzlePopGroupChanger::Instance()->HasGroup(*block, false));
      plain += block->StayingNode->Type == NodeType::Normal;
    }
    EXPECT_TRUE(PotentialPopGroup::GetPotentialSwitch(Board()));
    EXPECT_EQ(Board().GetCurrentNodeTypeCount(NodeType::Normal), plain);
  }

  static constexpr const char* Plain = R"(
    colours r g b y
    pieces
      . . . . . .
      . . . . . .
      . . . . . .
      . . . . . .
      . . . . . .)";
};

TEST_F(InitNodesTest, SameSeedCreatesSameValidStartBoard) {
  std::vector<std::string> boards;
  for (int seed : {1, 2, 3, 1}) {
    Open(Plain, seed);
    ExpectValidStart();
    boards.push_back(Board().ToString());
  }
  EXPECT_NE(boards[0], boards[1]);
  EXPECT_EQ(boards[0], boards[3]);
  EXPECT_EQ("\n" + boards[0], R"(
#  v  v  v  v  v  v  #
#  G  B  B  G  G  R  #
#  Y  Y  R  Y  Y  G  #
#  B  B  G  B  Y  R  #
#  Y  Y  G  Y  R  R  #
#  Y  G  Y  R  B  Y  #
#  #  #  #  #  #  #  #
)") << "the seed gives another board, so recorded levels cannot be replayed";
}

TEST_F(InitNodesTest, CellGroupsShareOneColourAfterBacktracking) {
  for (int seed = 1; seed <= 8; ++seed) {
    // Both cells of group 1 ("*1") get the same colour. The cell between them can't be green, because of the green
    // pieces above, so it is red. A red group would then make a match, so the search must go back and make the group
    // green.
    Open(R"(
      colours r g
      pieces
        K  g K  K y b y
        K  g K  K K y K
        *1 . *1 K K K K)",
         seed);
    ExpectValidStart();
    EXPECT_EQ(Node(1, 1)->Value, NodeValue::Green);
    EXPECT_EQ(Node(3, 1)->Value, NodeValue::Green);
  }
}

TEST_F(InitNodesTest, HelpPlacesRainbowBallShapeOneSwapAway) {
  Open(Plain);
  InitNodes::CancelAllNodes(Board());
  ASSERT_TRUE(InitNodes::GenerateNodes(Board(), {NodeType::All}));
  ExpectValidStart();
  EXPECT_GE(PotentialPopGroup::GetPotentialSwitch(Board())->MatchList.size(), 4u);
}

TEST_F(InitNodesTest, BoardWithUnavoidableMatchIsStillFilled) {
  for (std::string piece : {".", "O"}) {
    Open("colours r\npieces\n  " + piece + " . . .\n  . . . .\n  " + piece + " " + piece + " " + piece + " .");
    for (PuzzleBlockInstance* block : Board().Blocks()) EXPECT_FALSE(block->IsEmtpyBlock()) << Board().ToString();
  }
}

TEST_F(InitNodesTest, BoardTooSmallForMoveIsLogged) {
  Open("pieces\n  . .");
  EXPECT_TRUE(TakeLogged("unfilled cells"));
}

}  // namespace
