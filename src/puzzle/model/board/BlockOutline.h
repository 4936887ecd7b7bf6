#pragma once
#include "puzzle/model/board/BlockList.h"
#include "puzzle/model/board/PuzzleDir.h"

class PuzzleBoard;

/// The closed way round some cells of one board, corner by corner. For scripts.
class BlockOutline {
 public:
  explicit BlockOutline(const BlockList& bList);

  /// The places of the corners from one to another, in the board's space; all the way round when they are the same.
  /// Empty when either is not on the outline.
  std::vector<Vector3> GetPath(int start, int end, bool isClockwise) const;
  /// The number of the lower left corner of that cell.
  static int CoordToIndex(FastVector2Int coord, const PuzzleBoard& currentBoard);

  // The outermost corners.
  int UpLeft = 0;
  int UpRight = 0;
  int DownLeft = 0;
  int DownRight = 0;

 private:
  void SetupOutline(const BlockList& bList);
  void InitCornerIndex(const BlockList& bList);
  void PreparePath();
  /// The corner that the outline leads to in this direction, or -1.
  int Link(int corner, PuzzleDir dir) const;

  std::vector<int> _path;
  Table<int, Vector3> _vertexPosDic;
  Table<int, int> _links;  // by corner and direction
};
