#pragma once
#include "puzzle/model/board/PuzzleDir.h"

class PuzzleBlockInstance;

/// Knows the wallpaper of a board and the runs that are being peeled, and so where a new peel may go.
class WallPaperManager : public Tracked {
 public:
  enum class WallPaperStatu { None, Exist, Poping };

  void AddWallPaper(const PuzzleBlockInstance& block);
  bool HasOpposite(const PuzzleBlockInstance& block, PuzzleDir dir) const;
  /// A run is peeled from its end only, and by one peel at a time.
  bool CanPop(const PuzzleBlockInstance& block, PuzzleDir dir, bool bSkipOppositeCheck) const;
  /// The length of the run that starts there.
  int GetCount(const PuzzleBlockInstance& block, PuzzleDir dir) const;
  /// A line's own direction, else away from the trigger.
  PuzzleDir GetPuzzleDir(const PuzzleBlockInstance& trigger, const PuzzleBlockInstance& wall, PuzzleDir dir) const;
  /// Reserves the run for a peel.
  void Pop(const PuzzleBlockInstance& block, PuzzleDir dir);
  /// This sheet comes off.
  void Pop(const PuzzleBlockInstance& block);

 private:
  static constexpr float PopingTime = 0.2f;

  WallPaperStatu StatuOf(const PuzzleBlockInstance* block) const;
  /// None for no direction, and where the board ends.
  static const PuzzleBlockInstance* Next(const PuzzleBlockInstance& block, PuzzleDir dir);

  Table<int, WallPaperStatu> _wallPaperDic;  // by cell index
  OrderedSet<int> _wallPaperLockedSet;
};
