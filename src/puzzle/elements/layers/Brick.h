#pragma once
#include "puzzle/model/layers/BlockPuzzleState.h"

/// Walls on the lower and left side of a cell. Pieces can't pass them. A wall breaks if a blast reaches the cells on
/// both sides of it.
class Brick : public BlockPuzzleState {
 public:
  /// `l` is a bit mask: 1 is the lower wall, 2 is the left wall.
  Brick(NodeState s, int l, PuzzleBlockInstance* owner);

  PopableElementType PopableType() const override { return PopableElementType::Brick; }
  void InitGameState(Ref<GamePuzzleState> gamePuzzleState, PuzzleBlockInstance& block, bool bDelayRefreshPan) override;
  PopedResult PopSelf(PuzzlePoppingMethod& popMethod, PuzzleNodeInstance* source, bool forcePop) override;
  bool CanSwitchInDirection(PuzzleDir dir) const override;
  static int ConvertFromDirToInt(const std::vector<PuzzleDir>& dirs);

  std::vector<PuzzleDir> brickDir;  // the walls that are not broken yet

 private:
  bool Breaks(PuzzleDir wall, const PuzzlePoppingMethod& popMethod) const;

  int _brickDirNum;
};
