#include "puzzle/model/shapes/InitNodes.h"

#include "puzzle/Level.h"
#include "puzzle/model/shapes/PotentialPopGroup.h"
#include "puzzle/model/shapes/PuzzlePopGroupChanger.h"

namespace {

class InitNodesTest : public LevelTest {
 protected:
  /// Full, playable, without a ready match, and no piece is counted that stands nowhere.
  static void ExpectSoundStart() {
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

TEST_F(InitNodesTest, ASeedGivesItsOwnSoundBoard) {
  std::vector<std::string> boards;
  for (int seed : {1, 2, 3, 1}) {
    Open(Plain, seed);
    ExpectSoundStart();
    boards.push_back(Board().ToString());
  }
  EXPECT_NE(boards[0], boards[1]);
  EXPECT_EQ(boards[0], boards[3]);
  EXPECT_EQ("\n" + boards[0], "PIN") << "recorded levels start on this board";
}

TEST_F(InitNodesTest, GroupsKeepOneColourAndLeaveNothingBehindWhenTheSearchGoesBack) {
  for (int seed = 1; seed <= 12; ++seed) {
    // Only with blue in the first cell does the one beside it find a colour.
    Open(R"(
      colours r g b
      pieces
        .  .  . . .  .
        *2 .  . . *1 .
        .  r  . . .  .
        *1 r  K K K  *2
        K  .  g g K  .
        *1 b  K K K  .
        *1 b  K . .  .)",
         seed);
    ExpectSoundStart();
    EXPECT_EQ(Node(1, 1)->Value, Node(5, 6)->Value);
    EXPECT_EQ(Node(6, 4)->Value, Node(1, 6)->Value);
    EXPECT_EQ(Node(3, 3)->Value, NodeValue::Green);
  }
}

TEST_F(InitNodesTest, HelpLaysOutAShapeOneSwapAway) {
  Open(Plain);
  InitNodes::CancelAllNodes(Board());
  ASSERT_TRUE(InitNodes::GenerateNodes(Board(), {NodeType::All}));
  ExpectSoundStart();
  EXPECT_GE(PotentialPopGroup::GetPotentialSwitch(Board())->MatchList.size(), 4u);
}

TEST_F(InitNodesTest, ABoardThatCannotAvoidAMatchIsFilledAllTheSame) {
  for (std::string piece : {".", "O"}) {
    Open("colours r\npieces\n  " + piece + " . . .\n  . . . .\n  " + piece + " " + piece + " " + piece + " .");
    for (PuzzleBlockInstance* block : Board().Blocks()) EXPECT_FALSE(block->IsEmtpyBlock()) << Board().ToString();
  }
}

TEST_F(InitNodesTest, ABoardWithoutRoomForAMoveSaysSo) {
  Open("pieces\n  . .");
  EXPECT_TRUE(Logged("unfilled cells"));
}

}  // namespace
