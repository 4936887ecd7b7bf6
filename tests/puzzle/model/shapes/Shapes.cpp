#include "puzzle/Level.h"
#include "puzzle/model/shapes/PotentialPopGroup.h"
#include "puzzle/model/shapes/PuzzlePopGroupChanger.h"

namespace {

using ShapesTest = LevelTest;
using Cells = std::vector<FastVector2Int>;

TEST_F(ShapesTest, ShapesAreSortedFromStrongestPieceToPlainMatch) {
  auto catalogue = MatchPatternManager::Instance();
  const auto& shapes = catalogue->GetShapeList();
  ASSERT_EQ(shapes.size(), 75u);
  size_t cells = 0, beyondOneSwap = 0;
  for (const MatchPattern& shape : shapes) {
    cells += shape.PriorityList.size();
    beyondOneSwap += shape.MatchPointList.empty();
  }
  EXPECT_EQ(cells, 464u);
  EXPECT_EQ(beyondOneSwap, 16u);
  EXPECT_EQ(shapes[65].PriorityList, (Cells{{1, 0}, {0, 0}, {1, 1}, {0, 1}, {1, 2}}));
  EXPECT_EQ(catalogue->GetShapeListIn(NodeType::HV1).size(), 2u);
  EXPECT_EQ(catalogue->GetShapeListBelow(NodeType::All).size(), 40u);
  EXPECT_EQ(catalogue->GetShapeListBelow(NodeType::Cross).size(), 3u);
  EXPECT_TRUE(catalogue->GetShapeListBelow(NodeType::None).empty());
}

TEST_F(ShapesTest, BestShapeContainingPieceIsChosen) {
  Open(R"(
    pieces
      r r r r r r K g
      K K K K K K K g
      b b b K y y K g
      b K K K y y y g
      b K c c c K K K
      K K K K K p p p
      r r r r K p - p)");
  struct Case {
    FastVector2Int at;
    NodeType item;
    size_t cells;
  };
  for (Case one : {Case{{1, 7}, NodeType::All, 5}, Case{{8, 4}, NodeType::H1, 4}, Case{{4, 1}, NodeType::V1, 4},
                   Case{{3, 5}, NodeType::Area3, 5}, Case{{7, 4}, NodeType::Cross, 5}, Case{{4, 3}, NodeType::None, 3},
                   Case{{6, 1}, NodeType::None, 0}, Case{{7, 1}, NodeType::None, 0}}) {
    SCOPED_TRACE(one.at.ToString());
    NodeType item;
    EXPECT_EQ(PuzzlePopGroupChanger::Instance()->MakeGroup(Board().GetBlock(one.at), item, true).size(), one.cells);
    EXPECT_EQ(item, one.item);
  }
}

TEST_F(ShapesTest, GapIsFilledFromLastMovableNeighbour) {
  auto source = [&](std::string above, std::string below) -> std::optional<FastVector2Int> {
    Open("pieces    layers\n  K r K   . " + above + " .\n  r g r   . . .\n  K r K   . " + below + " .");
    auto move = PotentialPopGroup::Match({{0, 0}, {1, 0}, {2, 0}}, {1, 2}, Board());
    if (!move) return {};
    EXPECT_EQ(move->MatchPositionTo, FastVector2Int(2, 2));
    EXPECT_EQ(move->MatchList, (Cells{{1, 2}, {3, 2}}));
    return move->MatchPositionFrom;
  };
  EXPECT_EQ(source(".", "."), FastVector2Int(2, 3));
  EXPECT_EQ(source("_", "."), FastVector2Int(2, 1));
  EXPECT_EQ(source("c", "j"), std::nullopt);
}

TEST_F(ShapesTest, OnlyRainbowBallNeedsPartnerForMove) {
  Open("pieces\n  K K K\n  K % K\n  K K K");
  EXPECT_FALSE(PotentialPopGroup::GetPotentialSwitch(Board()));

  Open("pieces\n  K K K\n  K - @\n  K K K");
  auto tap = PotentialPopGroup::GetPotentialSwitch(Board());
  ASSERT_TRUE(tap);
  EXPECT_EQ(tap->MatchPositionFrom, tap->MatchPositionTo);
  EXPECT_EQ(PotentialPopGroup::GetHighScoreSwitch(Board())->MatchPositionTo, FastVector2Int(3, 2));
}

TEST_F(ShapesTest, NoMoveLeadsOffTheBoard) {
  // A board of one cell, without the ring of holes that other boards have.
  GameLevelData& data = PrepareLevel("pieces\n  -")->Boards[0];
  data.PuzzleBlocks = {data.PuzzleBlocks[data.Width + 1]};
  data.Width = data.Height = 1;
  data.SubLevelDatas[0].Rect = {0, 0, 1, 1};
  Enter();
  auto moves = PotentialPopGroup::GetAllSwitch(Board());
  ASSERT_EQ(moves.size(), 1u);
  EXPECT_EQ(moves[0].MatchPositionTo, FastVector2Int::Zero);
}

}  // namespace
