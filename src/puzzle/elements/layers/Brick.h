#pragma once
#include "puzzle/model/layers/BlockPuzzleState.h"

/// Walls on the lower and the left side of a cell. Nothing passes them; a blast that reaches both sides breaks one.
class Brick : public BlockPuzzleState {
 public:
  /// In l, 1 stands for the lower wall and 2 for the left one.
  Brick(NodeState s, int l, PuzzleBlockInstance* owner);

  PopableElementType PopableType() const override { return PopableElementType::Brick; }
  void InitGameState(Ref<GamePuzzleState> gamePuzzleState, PuzzleBlockInstance& block, bool bDelayRefreshPan) override;
  PopedResult PopSelf(PuzzlePoppingMethod& popMethod, PuzzleNodeInstance* source, bool forcePop) override;
  bool CanSwitchInDirection(PuzzleDir dir) const override;
  static int ConvertFromDirToInt(const std::vector<PuzzleDir>& dirs);

  std::vector<PuzzleDir> brickDir;  // the walls that stand

 private:
  bool Breaks(PuzzleDir wall, const PuzzlePoppingMethod& popMethod) const;

  int _brickDirNum;
};
