#pragma once
#include "puzzle/model/board/BlockList.h"

class BlockPuzzleState;

/// The jigsaws of a board. They are completed one after another. A complete jigsaw is removed from the board.
class JigsawBoardManager : public Tracked {
 public:
  void ClearAll();
  /// Adds a cell of a jigsaw. Ignores layers of other kinds.
  void AddState(BlockPuzzleState& state, PuzzleBlockInstance& block);
  void SortIds();
  /// Lets a piece fly from `position` to a free cell of a jigsaw. `bFinal` is true while the remaining pieces of a
  /// finished region are being cleared. The jigsaw then stays on the board, even if it is complete.
  void AddOnePiece(Vector3 position, bool bFinal);
  bool HavePendingPop() const { return _pendingPopCount > 0; }

 private:
  void LiftOffAndPopCells(int id);
  void PopCells(int id);

  Table<int, BlockList> _blockDic;  // by jigsaw id: the cells that still lack their jigsaw piece
  Table<int, BlockList> _blockTotalDic;
  std::vector<int> _blockKeyList;
  int _pendingPopCount = 0;
};
