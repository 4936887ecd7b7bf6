/*
 * Decides which cells belong to a pattern around a base cell and in which step they pop. Compare
 * answers the first question and GetIndex the second. The area and the preset group replace only
 * Compare and keep the ring order of PatternFuncAll, while the colour pattern keeps the single
 * step 0 of PatternFunc.
 */
#include "puzzle/model/shapes/PatternFunc.h"

#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/board/PuzzleBoard.h"
#include "puzzle/model/board/PuzzleDirUtility.h"
#include "puzzle/model/nodes/PuzzleNodeInstance.h"

int PatternFunc::GetIndex(PuzzleBlockInstance&, PuzzleBlockInstance&) const { return 0; }

bool PatternFuncAll::Compare(PuzzleBlockInstance&, PuzzleBlockInstance&) const { return true; }

int PatternFuncAll::GetIndex(PuzzleBlockInstance& baseBlock, PuzzleBlockInstance& compareNode) const {
  FastVector2Int way = compareNode.Coord - baseBlock.Coord;
  // The larger of the two distances makes the rings square: a cell 2 to the side and 3 down pops
  // in step 3.
  return std::max(std::abs(way.x), std::abs(way.y));
}

PatternFunArea::PatternFunArea(PuzzleBlockInstance& block, const std::vector<int>& offset,
                               const std::vector<int>& range) {
  PuzzleBoard& board = *block.ParentBoard();
  // Each row pairs a vertical offset with a width, and surplus entries of the longer list are
  // ignored. Width 3 at x = 4 covers x = 3 to 5. The cells are fixed here, so Compare does not
  // follow another base block.
  for (size_t row = 0; row < std::min(offset.size(), range.size()); ++row) {
    int y = block.Coord.y + offset[row];
    for (int x = block.Coord.x - range[row] / 2; x <= block.Coord.x + range[row] / 2; ++x)
      if (board.IsCoordValid(x, y)) _matchCoordList.push_back(board.CoordToIndex(x, y));
  }
}

bool PatternFunArea::Compare(PuzzleBlockInstance&, PuzzleBlockInstance& compareNode) const {
  return std::ranges::count(_matchCoordList, compareNode.Index) > 0;
}

PatternFuncSamePresetGroup::PatternFuncSamePresetGroup(int groupID) : _groupID(groupID) {}

bool PatternFuncSamePresetGroup::Compare(PuzzleBlockInstance&, PuzzleBlockInstance& compareNode) const {
  // An empty cell is rejected even if its group fits.
  return compareNode.StayingNode && compareNode.PresetGroupID == _groupID;
}

PatternFunLineDir::PatternFunLineDir(bool isVer, PuzzleDir dir, int offset)
    : _isVer(isVer), _dir(dir), _offset(offset) {}

bool PatternFunLineDir::Compare(PuzzleBlockInstance& baseBlock, PuzzleBlockInstance& compareNode) const {
  FastVector2Int start = baseBlock.Coord + (_isVer ? FastVector2Int(_offset, 0) : FastVector2Int(0, _offset));
  FastVector2Int cell = compareNode.Coord;
  if (cell == start) return true;
  return (_isVer ? cell.x == start.x : cell.y == start.y) && PuzzleDirUtility::GetDir(start, cell) == _dir;
}

int PatternFunLineDir::GetIndex(PuzzleBlockInstance& baseBlock, PuzzleBlockInstance& compareNode) const {
  FastVector2Int way = compareNode.Coord - baseBlock.Coord;
  // Counts only along the line, so parallel lines with different offsets pop in step.
  return std::abs(_isVer ? way.y : way.x);
}

PatternFuncColor::PatternFuncColor(NodeValue value) : mValue(value) {}

bool PatternFuncColor::Compare(PuzzleBlockInstance&, PuzzleBlockInstance& compareNode) const {
  PuzzleNodeInstance* node = compareNode.StayingNode;
  return node && node->IsNormalNode() && mValue != NodeValue::None && node->Value == mValue;
}
