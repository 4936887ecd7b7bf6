#pragma once

class BlockPuzzleState;
class PuzzleBlockInstance;

/// The jigsaws of a board.
class JigsawBoardManager : public Tracked {
 public:
  // TODO: jigsaws
  void ClearAll() {}
  void AddState(BlockPuzzleState&, PuzzleBlockInstance&) {}
  void SortIds() {}
  void AddOnePiece(Vector3, bool) {}
  bool HavePendingPop() const { return false; }
};
