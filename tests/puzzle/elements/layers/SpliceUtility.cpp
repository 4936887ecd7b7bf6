#include "puzzle/elements/layers/SpliceUtility.h"

#include "puzzle/Level.h"
#include "puzzle/elements/layers/PanStateManager.h"
#include "puzzle/view/layers/GameStatePan.h"

using SpliceTest = LevelTest;

TEST_F(SpliceTest, CoveredCellCreatesAndRemovesFourBorderTiles) {
  Open("pieces\n  K K K\n  K K K\n  K K K");
  PuzzleBlockInstance* covered = &Cell(2, 2);
  SpliceUtility::Check check = [&](PuzzleBlockInstance* cell) { return cell == covered; };
  auto tiles = [] {
    int count = 0;
    for (auto& pans : Board().PanStateManager()->GameStateDic) count += pans.Count();
    return count;
  };
  auto index = [&](int x, int y) { return SpliceUtility::GetSpriteIndex(Cell(x, y), check); };
  EXPECT_EQ(std::vector({index(2, 2), index(1, 2), index(2, 3), index(1, 3)}), std::vector({1, 16 + 2, 16 + 4, 8}));

  SpliceUtility::Refresh(Cell(2, 2), "JigsawPan", check, 3);
  SpliceUtility::Refresh(Cell(2, 2), "JigsawPan", check, 3);
  SpliceUtility::Refresh(Cell(2, 2), "JigsawPan", check);
  EXPECT_EQ(tiles(), 8);
  SpliceUtility::Clear("JigsawPan");
  EXPECT_EQ(tiles(), 4);
  covered = nullptr;
  SpliceUtility::Refresh(Cell(2, 2), "JigsawPan", check, 3);
  EXPECT_EQ(tiles(), 0);
}
