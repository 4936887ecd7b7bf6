#pragma once
#include "puzzle/model/board/PuzzleDir.h"

class PuzzleBlockInstance;

/// The wallpaper of a board. Knows which strips are being peeled, and decides where a new strip can be peeled.
class WallPaperManager : public Tracked {
 public:
  enum class WallPaperStatu { None, Exist, Poping };

  void AddWallPaper(const PuzzleBlockInstance& block);
  /// True if the neighbour in the direction opposite to `dir` has wallpaper.
  bool HasOpposite(const PuzzleBlockInstance& block, PuzzleDir dir) const;
  /// Returns true if a strip can be peeled from this cell in direction `dir`. The cell must be at the end of the strip,
  /// and no other strip that is being peeled may cross it. `bSkipOppositeCheck` also allows cells in the middle of a
  /// strip.
  bool CanPop(const PuzzleBlockInstance& block, PuzzleDir dir, bool bSkipOppositeCheck) const;
  /// Returns the length of the strip that starts in this cell.
  int GetCount(const PuzzleBlockInstance& block, PuzzleDir dir) const;
  /// Returns the direction in which to peel: `dir` if the hit has a direction, otherwise the direction from `trigger`
  /// to `wall`.
  PuzzleDir GetPuzzleDir(const PuzzleBlockInstance& trigger, const PuzzleBlockInstance& wall, PuzzleDir dir) const;
  /// Reserves a strip, so that no other hit can peel it.
  void Pop(const PuzzleBlockInstance& block, PuzzleDir dir);
  /// Called when the wallpaper of a cell is peeled off. Removes it as soon as its animation is over.
  void Pop(const PuzzleBlockInstance& block);

 private:
  static constexpr float PopingTime = 0.2f;

  WallPaperStatu StatuOf(const PuzzleBlockInstance* block) const;
  /// Returns null if `dir` is None, and at the edge of the board.
  static const PuzzleBlockInstance* NeighbourCell(const PuzzleBlockInstance& block, PuzzleDir dir);

  Table<int, WallPaperStatu> _wallPaperDic;  // the key is the index of the cell
  OrderedSet<int> _wallPaperLockedSet;
};
