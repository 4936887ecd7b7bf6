#pragma once
#include "puzzle/model/board/BlockList.h"

class BlockPuzzleState;

/// The jigsaws of a board. They are filled one after the other, and each lifts off when it is complete.
class JigsawBoardManager : public Tracked {
 public:
  void ClearAll();
  /// Other kinds of layers are passed over.
  void AddState(BlockPuzzleState& state, PuzzleBlockInstance& block);
  void SortIds();
  /// A piece flies from there into a free slot. One that the final pop sends sets nothing off.
  void AddOnePiece(Vector3 position, bool bFinal);
  bool HavePendingPop() const { return _pendingPopCount > 0; }

 private:
  void LiftOff(int id);
  void PopCells(int id);

  Table<int, BlockList> _blockDic;  // the slots that are still free
  Table<int, BlockList> _blockTotalDic;
  std::vector<int> _blockKeyList;
  int _pendingPopCount = 0;
};
