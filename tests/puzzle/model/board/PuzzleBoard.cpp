#include "PuzzleDumpInfo.pb.h"
#include "puzzle/Level.h"
#include "puzzle/model/board/BlockListHelper.h"
#include "puzzle/model/board/BlockOutline.h"
#include "puzzle/model/gravity/PuzzleBlockNodeGenerator.h"
#include "puzzle/model/nodes/PuzzleNodeHolder.h"
#include "puzzle/model/pops/PopBlockListInfo.h"
#include "puzzle/model/shapes/PotentialPopGroup.h"
#include "puzzle/play/records/PuzzleDumpCollector.h"
#include "puzzle/play/run/LevelEvents.h"
#include "puzzle/view/board/GamePuzzleBlock.h"
#include "puzzle/view/nodes/GamePuzzleNode.h"

using BoardTest = LevelTest;

TEST(FastRectIntTest, FractionsAreTruncatedAndNegativeWidthIsNormalized) {
  FastRectInt cut(Rect{0.9f, 1, 2.5f, 4}), turned(Rect{5, 0, -3, 2});
  EXPECT_EQ(std::tuple(cut.xMin, cut.xMax, cut.height), std::tuple(0, 3, 4));
  EXPECT_TRUE(cut.Contains(2, 4) && !cut.Contains(3, 4) && !cut.Contains(2, 5));
  EXPECT_EQ(std::tuple(turned.xMin, turned.width), std::tuple(2, 3));
}

TEST_F(BoardTest, SameSeedGivesSameBoardAndRefill) {
  auto afterRefill = [&](int seed) {
    StartLevel("pieces\n  . . . . .\n  . . . . .\n  . . # . .\n  . . . . .", seed);
    for (int x = 1; x <= 5; ++x) Node(x, 1)->Die();
    WaitUntilIdle();
    return Board().ToString();
  };
  std::string first = afterRefill(3);
  EXPECT_EQ(first.find('.'), first.npos) << first;
  EXPECT_NE(afterRefill(4), first);
  EXPECT_EQ(afterRefill(3), first);
}

TEST_F(BoardTest, DiagonalMoveNeedsOpenCornerIfCornersExist) {
  OpenWithoutRefill(R"(
    pieces            layers
      # # # # # #       # # # # # #
      # K # K K K       # . # _ . _
      K # K K K K       . # . . . .)");
  auto downLeft = [](int x) { return Cell(x, 2).CanMoveInDir(Cell(x - 1, 1), PuzzleDir::DownLeft); };
  EXPECT_TRUE(downLeft(2));
  EXPECT_FALSE(downLeft(4));
  EXPECT_TRUE(downLeft(6));
}

TEST_F(BoardTest, CherriesStayInGroupAndMissingSetsAreLogged) {
  OpenWithoutRefill(R"(
    cherries 1: 2
    set 4: r
    pieces      layers      groups
      # # # #     # # # #     # # # #
      N N N N     j j j j     1 1 1 2)");
  EXPECT_EQ(Board().GetCurrentNodeTypeCount(NodeType::Cherry), 2);
  EXPECT_EQ(Node(4, 1)->Type, NodeType::Nut);

  PuzzleBoard::ResetDropSetIds({&Cell(1, 1), &Cell(2, 1)}, {4});
  EXPECT_TRUE(TakeLogged("share only 1"));
  EXPECT_EQ(Cell(1, 1).NodeGenerator->DropConfig()->Id, 4);
  EXPECT_EQ(Cell(2, 1).NodeGenerator->DropConfig()->Id, -1);
}

TEST_F(BoardTest, FinalPopClearsCurrentRegionThroughAllShields) {
  OpenWithoutRefill(R"(
    targets Egg 1
    targets Egg 1
    pieces      layers      regions
      # # #       # # #       1 1 2
      K3 r K      c2i . c     1 1 2)");
  Frames(20);
  Board().FinalPop();
  Frames(40);
  EXPECT_FALSE(Node(1, 1));
  EXPECT_EQ(Cell(1, 1).PuzzleStatuses.Layers().size(), 1u);
  EXPECT_TRUE(Node(2, 1) && Node(2, 1)->IsInState(NodeStateId::Idle));
  EXPECT_TRUE(Cell(3, 1).PuzzleStatuses.Contains(PopableElementType::Chain));
}

TEST_F(BoardTest, LoadedBoardIsCompleteAndReportsIdleOnce) {
  StartLevel("colours r g b y\ntargets Red 9\npieces\n  . . . .\n  . . . .\n  . . . .");
  std::string before = Board().ToString();
  const int& idles = CountEvents<GameIdleEvent>();
  Scene().ReloadScene(PuzzleDumpCollector::DumpFullInfo());
  Frames(10);
  EXPECT_EQ(Board().ToString(), before);
  EXPECT_EQ(Board().DefaultColorCount(), 4);
  EXPECT_EQ(Board().TargetMax.Get(GameTargetType::Red), 9);
  EXPECT_EQ(idles, 1);
}

TEST_F(BoardTest, CellFiltersReturnMatchingCellsAndNeighbours) {
  OpenWithoutRefill("pieces\n  # # # #\n  - | r _");
  Frames();
  BlockList row{&Cell(1, 1), &Cell(2, 1), &Cell(3, 1), &Cell(4, 1)};
  Node(1, 1)->Lock();
  EXPECT_EQ(Board().GetActiveItemBlocks(NodeType::HV1), BlockList{row[1]});
  EXPECT_EQ(BlockListHelper::GetActiveBlocks(row, NodeType::None, NodeValue::Red, true), BlockList({row[2], row[3]}));
  EXPECT_EQ(BlockListHelper::GetBlocks(row, {BlockListHelper::GetNeighbourBlockFilter({row[1]})}),
            BlockList({row[0], row[2]}));
  BlockList around = ExtraPopListFinder::InitExtraPopList({row[1], row[2]});
  EXPECT_EQ(BlockListHelper::GetBlocks(around, {BlockListHelper::FilterActiveSceneBlock}), BlockList({row[0], row[3]}));
}

TEST_F(BoardTest, OutlineFollowsOuterEdgeOfCells) {
  Open("pieces\n  K K K\n  K K K\n  K K K");
  auto corners = [](std::vector<FastVector2Int> coords) {
    BlockList cells;
    for (FastVector2Int coord : coords) cells.push_back(Board().GetBlock(coord));
    BlockOutline outline(cells);
    return outline.GetPath(outline.UpLeft, outline.UpLeft, true);
  };
  EXPECT_EQ(corners({{2, 2}}), std::vector<Vector3>({{-56, 56}, {56, 56}, {56, -56}, {-56, -56}, {-56, 56}}));
  EXPECT_EQ(corners({{1, 1}, {2, 1}, {1, 2}}).size(), 9u);
  EXPECT_EQ(corners({{1, 1}, {2, 1}, {3, 1}, {1, 2}, {3, 2}, {1, 3}, {2, 3}, {3, 3}}).size(), 13u);
  EXPECT_TRUE(corners({}).empty());
}

TEST_F(BoardTest, PiecesRestOnUnlockedCellsAfterEveryMove) {
  for (int seed = 1; seed <= 3; ++seed) {
    StartLevel(R"(
      moves 99
      colours r g b y
      targets Red 999
      pieces              layers              ways
        . . . . . . .       . . . . . . .       . . . . . . .
        . + . . . % .       . . . c . . .       . . . . . . .
        . . . # . . .       . . . # . . .       I1 . . # . . .
        # . @ . B2 . .      # . . . . j .       # . . . . . .
        . . N2 . . - .      . i i i . . .       O1 . . . . . .
        . . . K . . .       . . . . _ . .       . . . . . . .)",
               seed);
    for (int moves = 0; moves < 20; ++moves) {
      auto move = PotentialPopGroup::GetPotentialSwitch(Board());
      if (!move) break;
      Swap(move->MatchPositionFrom, move->MatchPositionTo);
      size_t standing = 0;
      for (const PuzzleBlockInstance* cell : Board().Blocks()) {
        ASSERT_FALSE(cell->IsLocked());
        standing += cell->NodeGenerator->HavePendingNode();
        const PuzzleNodeInstance* node = cell->StayingNode;
        if (!node) continue;
        ++standing;
        ASSERT_EQ(node->StayingBlock, cell);
        ASSERT_EQ(Vector2(node->SceneNode->GetTransform()->LocalPosition()), cell->SceneBlock->Centre)
            << cell->Coord.ToString() << " after move " << moves << "\n"
            << Board().ToString();
      }
      ASSERT_EQ(Board().NodeHolder()->Nodes().size(), standing) << Board().ToString();
    }
  }
}
