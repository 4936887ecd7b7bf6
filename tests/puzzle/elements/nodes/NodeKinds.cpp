#include "puzzle/Cakes.h"
#include "puzzle/elements/nodes/PuzzleNodeColorRocket.h"

namespace {

class NodeKindsTest : public CakesTest {
 protected:
  /// Makes a red match in the bottom row, to the left of `piece`. The rocket in the corner keeps a move possible, so
  /// that the board isn't reshuffled.
  void MatchBeside(const std::string& piece, const std::string& settings = "", const std::string& layer = ".") {
    StartLevel(WithCakes(settings + "pieces   layers\n  o o o o o   . . . . .\n  o o r o o   . . . . .\n  r r g " +
                         piece + " |   . . . " + layer + " ."));
    Swap({3, 2}, {3, 1});
  }
  static int CountOf(NodeType type) { return Board().GetCurrentNodeTypeCount(type); }
};

TEST_F(NodeKindsTest, BucketTakesFirstMatchColourThenIgnoresOtherColours) {
  MatchBeside("P");
  ASSERT_EQ(CountOf(NodeType::Paint), 1);
  EXPECT_EQ(Node(4, 1)->Value, NodeValue::Red);
  MatchBeside("Pb");
  ASSERT_EQ(CountOf(NodeType::Paint), 1);
  EXPECT_EQ(Node(4, 1)->Value, NodeValue::Blue);
  MatchBeside("Pr");
  EXPECT_EQ(CountOf(NodeType::Paint), 0);
}

TEST_F(NodeKindsTest, AColourRocketLosesOnlyColoursThatItCarries) {
  MatchBeside("T2:1", "set 1: b, r\ntargets ColorRocket 5\n");
  EXPECT_EQ(dynamic_cast<PuzzleNodeColorRocket&>(*Node(4, 1)).ColorList,
            (std::vector{NodeValue::Blue, NodeValue::None}));
  EXPECT_EQ(Node(4, 1)->HitPoint(), 1);
  EXPECT_EQ(Scene().GetTargetCount(GameTargetType::ColorRocket), 4);
  MatchBeside("T2:1", "set 1: b, y\n");
  EXPECT_EQ(Node(4, 1)->HitPoint(), 2);
}

TEST_F(NodeKindsTest, CherryCountsWhenItsLastJellyBreaks) {
  MatchBeside("C", "targets Cherry 2\n", "j2");
  EXPECT_EQ(CountOf(NodeType::Cherry), 1);
  MatchBeside("C", "targets Cherry 2\n", "j");
  EXPECT_EQ(CountOf(NodeType::Cherry), 0);
  EXPECT_EQ(Scene().GetTargetCount(GameTargetType::Cherry), 1);
}

TEST_F(NodeKindsTest, BreakingCrackerBreaksOnlyItsOwnGroup) {
  for (auto [first, left] : {std::pair("X2", 4), std::pair("X1", 1)}) {
    StartLevel(WithCakes(std::string(R"(
      pieces                groups
        o o o o o  o  o |   . . . . . . . .
        o o r o o  o  o o   . . . . . . . .
        r r g )") + first +
                         " X3 X3 X3 o   . . . 1 1 1 2 ."));
    Swap({3, 2}, {3, 1});
    EXPECT_EQ(CountOf(NodeType::Cracker), left) << Board().ToString();
    ExpectNothingLocked();
  }
}

TEST_F(NodeKindsTest, ABallChangesItsColourFromItsSecondTurnOn) {
  StartLevel(WithCakes("colours r g\npieces\n  o o o o o o o\n  | o | o Og o |"));
  Swap({1, 1}, {1, 1});
  EXPECT_EQ(Node(5, 1)->Value, NodeValue::Green);
  Swap({3, 1}, {3, 1});
  EXPECT_EQ(Node(5, 1)->Value, NodeValue::Red);
}

}  // namespace
