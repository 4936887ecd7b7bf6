#pragma once
#include "puzzle/model/layers/BlockPuzzleState.h"

/// Lies under the piece of its cell, like ice; the board's manager lets it grow.
class SpreadingIce : public BlockPuzzleState {
 public:
  SpreadingIce(NodeState s, int l, PuzzleBlockInstance* owner);

  PopableElementType PopableType() const override { return PopableElementType::SpreadingIce; }
  /// With the flag it is seen to flow into its cell first.
  void InitGameState(Ref<GamePuzzleState> gamePuzzleState, PuzzleBlockInstance& block, bool bDelayRefreshPan) override;
  PopedResult PopSelf(PuzzlePoppingMethod& popMethod, PuzzleNodeInstance* source, bool forcePop) override;
  void OnKill() override;
  static void RefreshPan(PuzzleBlockInstance& block);
};
