#pragma once
#include "puzzle/model/board/BlockList.h"
#include "puzzle/model/board/PuzzleDir.h"

class PuzzleBoard;

/// The closed outline around some cells of one board, as a list of corners. For scripts.
class BlockOutline {
 public:
  explicit BlockOutline(const BlockList& bList);

  /// Returns the positions of the corners from `start` to `end`, in the coordinates of the board. If both are the same
  /// corner, returns the whole outline. Returns an empty list if one of them is not on the outline.
  std::vector<Vector3> GetPath(int start, int end, bool isClockwise) const;
  /// Returns the index of the lower left corner of the cell at `coord`.
  static int CoordToIndex(FastVector2Int coord, const PuzzleBoard& currentBoard);

  // Indexes of four corners of the outline, see CoordToIndex(). For example, UpLeft is the upper left corner of the
  // highest cell in the leftmost column.
  int UpLeft = 0;
  int UpRight = 0;
  int DownLeft = 0;
  int DownRight = 0;

 private:
  void SetupOutline(const BlockList& bList);
  void InitCornerIndex(const BlockList& bList);
  void PreparePath();
  /// Returns the next corner of the outline in this direction, or -1 if no edge of the outline leads there.
  int Link(int corner, PuzzleDir dir) const;

  std::vector<int> _path;
  Table<int, Vector3> _vertexPosDic;
  Table<int, int> _links;  // from LinkKey(corner, direction) to the next corner
};
