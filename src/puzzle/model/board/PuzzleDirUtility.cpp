/*
 * Converts between positions, directions and offsets. Opposites and turns come from one table,
 * which Of() indexes with the enum value, while offsets come from OffsetOf(). The rows must
 * therefore stay in the order of PuzzleDir, including the row for Count, or the directions after a
 * missing row would get the wrong values.
 */
#include "puzzle/model/board/PuzzleDirUtility.h"

#include "puzzle/model/board/PuzzleBlockInstance.h"

namespace {

using enum PuzzleDir;

struct Direction {
  PuzzleDir opposite, clockWise, counterClockWise;
};

// For each PuzzleDir: the opposite direction, and the next directions clockwise and counter-clockwise.
constexpr Direction Directions[] = {
    {Up, DownLeft, DownRight},   // Down
    {Right, UpLeft, DownLeft},   // Left
    {Down, UpRight, UpLeft},     // Up
    {Left, DownRight, UpRight},  // Right
    {None, None, None},          // Count
    {UpRight, Left, Down},       // DownLeft
    {UpLeft, Down, Right},       // DownRight
    {DownRight, Up, Left},       // UpLeft
    {DownLeft, Right, Up},       // UpRight
    {TeleportTo, None, None},    // TeleportFrom
    {TeleportFrom, None, None},  // TeleportTo
    {None, None, None},          // None
};

// Values outside the enum, such as -1, use the row of None, so the lookups return None and do not
// read past the table.
const Direction& Of(PuzzleDir dir) { return Directions[static_cast<int>(dir >= Down && dir < None ? dir : None)]; }

}  // namespace

PuzzleDir PuzzleDirUtility::GetDir(Vector3 from, Vector3 to) {
  Vector3 way = to - from;
  // The strict comparison sends ties to the vertical axis: a way of (2, -2) gives Down here,
  // whereas the overload for cells gives Right.
  if (std::abs(way.x) > std::abs(way.y)) return way.x > 0 ? Right : Left;
  return way.y > 0 ? Up : Down;
}

PuzzleDir PuzzleDirUtility::GetDir(FastVector2Int source, FastVector2Int target) {
  int dx = target.x - source.x, dy = target.y - source.y;
  if (dx == 0 && dy == 0) return None;
  if (std::abs(dx) < std::abs(dy)) return dy > 0 ? Up : Down;
  return dx > 0 ? Right : Left;
}

PuzzleDir PuzzleDirUtility::GetDir(const PuzzleBlockInstance* source, const PuzzleBlockInstance* target) {
  return GetDir(source->Coord, target->Coord);
}

PuzzleDir PuzzleDirUtility::GetOppositeDir(PuzzleDir dir) { return Of(dir).opposite; }

Table<PuzzleDir, PuzzleDir> PuzzleDirUtility::OppositeDir() {
  Table<PuzzleDir, PuzzleDir> opposites;
  // Count has a row but no opposite, so the result has ten entries: four straight, four diagonal
  // and two teleport directions.
  for (int dir = 0; dir < static_cast<int>(None); ++dir)
    if (PuzzleDir opposite = Directions[dir].opposite; opposite != None)
      opposites.Set(static_cast<PuzzleDir>(dir), opposite);
  return opposites;
}

Vector2 PuzzleDirUtility::ToVector2(PuzzleDir dir) { return Vector2(OffsetOf(dir).x, OffsetOf(dir).y); }

FastVector2Int PuzzleDirUtility::ToOffset(PuzzleDir dir) { return OffsetOf(dir); }

// Two calls make a quarter turn: Down becomes DownLeft, then Left. The teleport directions have no
// place in this circle and give None.
PuzzleDir PuzzleDirUtility::GetNextDirClockWise(PuzzleDir dir) { return Of(dir).clockWise; }

PuzzleDir PuzzleDirUtility::GetNextDirCounterClockWise(PuzzleDir dir) { return Of(dir).counterClockWise; }

PuzzleDir PuzzleDirUtility::PatternToOrientation(PopPattern pattern) {
  switch (pattern) {
    case PopPattern::LineUp:
      return Up;
    case PopPattern::LineDown:
      return Down;
    case PopPattern::LineLeft:
      return Left;
    case PopPattern::LineRight:
      return Right;
    default:
      return None;
  }
}
