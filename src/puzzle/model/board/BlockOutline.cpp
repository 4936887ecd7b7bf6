/*
 * Turns a set of cells into one closed walk along their border. The constructor collects the
 * border edges, picks four extreme corners and then walks clockwise from UpLeft; the walk needs
 * both the edges and UpLeft, so it comes last. GetPath() reads only the finished walk and the
 * corner positions.
 */
#include "puzzle/model/board/BlockOutline.h"

#include "puzzle/model/board/PuzzleBlockInstance.h"
#include "puzzle/model/board/PuzzleBoard.h"
#include "puzzle/model/board/PuzzleDirUtility.h"
#include "puzzle/view/board/GamePuzzleBlock.h"
#include "puzzle/view/board/GamePuzzleBoard.h"

namespace {

// The corners of a cell, counter-clockwise, and for each corner the direction of the edge that starts there.
constexpr FastVector2Int Corners[] = {{0, 0}, {1, 0}, {1, 1}, {0, 1}};
constexpr PuzzleDir Edges[] = {PuzzleDir::Right, PuzzleDir::Up, PuzzleDir::Left, PuzzleDir::Down};

int LinkKey(int corner, PuzzleDir dir) { return corner * 4 + static_cast<int>(dir); }

/// Returns the index of a corner of this cell among all corners of the board. `corner` is an entry of Corners.
int CornerIndexOf(const PuzzleBlockInstance& block, FastVector2Int corner) {
  return BlockOutline::CoordToIndex(block.Coord + corner, *block.ParentBoard());
}

}  // namespace

BlockOutline::BlockOutline(const BlockList& bList) {
  if (bList.empty()) return;
  SetupOutline(bList);
  InitCornerIndex(bList);
  PreparePath();
}

// A row has one more corner than cells: with Width 9, corner (2, 1) is 1 * 10 + 2 = 12.
int BlockOutline::CoordToIndex(FastVector2Int coord, const PuzzleBoard& currentBoard) {
  return coord.y * (currentBoard.Width + 1) + coord.x;
}

void BlockOutline::SetupOutline(const BlockList& bList) {
  // Adds an edge, or removes it if it exists already: an edge between two of the cells is not part of the outline.
  auto toggle = [this](int from, PuzzleDir dir, int to) {
    if (!_links.Remove(LinkKey(from, dir))) _links.Set(LinkKey(from, dir), to);
  };
  // A cell may be listed only once; a second pass would cancel its edges.
  for (const PuzzleBlockInstance* block : bList) {
    for (int k = 0; k < 4; ++k) {
      int from = CornerIndexOf(*block, Corners[k]), to = CornerIndexOf(*block, Corners[(k + 1) % 4]);
      Vector2 offCentre(Corners[k].x - 0.5f, Corners[k].y - 0.5f);
      _vertexPosDic.Add(from, block->SceneBlock->Centre + offCentre * GamePuzzleBoard::CellSize);
      toggle(from, Edges[k], to);
      // The neighbour goes along a shared edge the other way round, so the two cells cancel it
      // only if both directions are toggled.
      toggle(to, PuzzleDirUtility::GetOppositeDir(Edges[k]), from);
    }
  }
}

void BlockOutline::InitCornerIndex(const BlockList& bList) {
  if (bList.empty()) return;
  auto outermost = [&](FastVector2Int corner) {
    auto reach = [corner](const PuzzleBlockInstance* block) {
      // Columns count first, then rows. For UpLeft, cells (0, 1), (0, 3) and (1, 5) give (0, 1),
      // (0, 3) and (-1, 5), so (0, 3) wins.
      return std::pair(corner.x ? block->Coord.x : -block->Coord.x, corner.y ? block->Coord.y : -block->Coord.y);
    };
    return CornerIndexOf(*std::ranges::max(bList, {}, reach), corner);
  };
  DownLeft = outermost({0, 0});
  DownRight = outermost({1, 0});
  UpRight = outermost({1, 1});
  UpLeft = outermost({0, 1});
}

int BlockOutline::Link(int corner, PuzzleDir dir) const { return _links.Get(LinkKey(corner, dir), -1); }

void BlockOutline::PreparePath() {
  int at = Link(UpLeft, PuzzleDir::Right);
  if (at < 0) return;
  _path = {UpLeft};
  while (at != UpLeft) {
    int next = -1;
    // Left comes last, because from the first corner it leads straight back to UpLeft, which would
    // end the walk at once.
    for (PuzzleDir dir : {PuzzleDir::Down, PuzzleDir::Right, PuzzleDir::Up, PuzzleDir::Left}) {
      int to = Link(at, dir);
      if (next < 0 && to >= 0 && (to == UpLeft || std::ranges::count(_path, to) == 0)) next = to;
    }
    // Each corner is used only once. For example, cells (0, 1) and (1, 0) touch only at corner (1,
    // 1), so the walk gets stuck and GetPath() returns nothing.
    if (next < 0) {
      _path.clear();
      Log::Warning("错误的消除提示序列");
      return;
    }
    _path.push_back(std::exchange(at, next));
  }
}

std::vector<Vector3> BlockOutline::GetPath(int start, int end, bool isClockwise) const {
  auto first = std::ranges::find(_path, start);
  if (first == _path.end() || std::ranges::count(_path, end) == 0) return {};
  size_t at = first - _path.begin();
  std::vector<Vector3> places{_vertexPosDic.Get(start)};
  do {
    // Adding size - 1 is one step back without going below zero: with 4 corners, 0 goes to 3.
    at = (at + (isClockwise ? 1 : _path.size() - 1)) % _path.size();
    places.push_back(_vertexPosDic.Get(_path[at]));
  } while (_path[at] != end);
  return places;
}
