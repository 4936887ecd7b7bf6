/*
 * Checks that offsets become the right directions, and that turning or reversing a direction
 * agrees with its offset vector.
 */
#include "puzzle/model/board/PuzzleDirUtility.h"

namespace {

using enum PuzzleDir;

TEST(PuzzleDirUtility, DiagonalDirectionDiffersForPositionsAndCells) {
  EXPECT_EQ(PuzzleDirUtility::GetDir(Vector3(), Vector3(1, 1)), Up);
  EXPECT_EQ(PuzzleDirUtility::GetDir(FastVector2Int(), FastVector2Int(1, 1)), Right);
  EXPECT_EQ(PuzzleDirUtility::GetDir(Vector3(), Vector3()), Down);
  EXPECT_EQ(PuzzleDirUtility::GetDir(FastVector2Int(), FastVector2Int()), None);
}

TEST(PuzzleDirUtility, TurnedAndOppositeDirectionsMatchTheirOffsets) {
  PuzzleDir dir = Up;
  for (int eighth = 0; eighth < 8; ++eighth) {
    PuzzleDir next = PuzzleDirUtility::GetNextDirClockWise(dir);
    Vector2 from = PuzzleDirUtility::ToVector2(dir), to = PuzzleDirUtility::ToVector2(next);
    // The cross product is -1 for an eighth turn clockwise between offsets with parts of -1, 0 or
    // 1. From (0, 1) to (1, 1) it is 0 * 1 - 1 * 1.
    EXPECT_EQ(from.x * to.y - from.y * to.x, -1) << eighth;
    EXPECT_EQ(PuzzleDirUtility::GetNextDirCounterClockWise(next), dir);
    EXPECT_EQ(PuzzleDirUtility::ToVector2(PuzzleDirUtility::GetOppositeDir(dir)), -from);
    dir = next;
  }
  EXPECT_EQ(dir, Up);
  EXPECT_EQ(PuzzleDirUtility::GetOppositeDir(static_cast<PuzzleDir>(40)), None);
}

}  // namespace
