#pragma once
#include "puzzle/model/layers/BlockPuzzleState.h"

/// Ice that spreads. It lies below the piece of its cell. SpreadingIceManager decides where it spreads.
class SpreadingIce : public BlockPuzzleState {
 public:
  SpreadingIce(NodeState s, int l, PuzzleBlockInstance* owner);

  PopableElementType PopableType() const override { return PopableElementType::SpreadingIce; }
  /// If `bDelayRefreshPan` is true, first plays the animation of ice that flows into the cell.
  void InitGameState(Ref<GamePuzzleState> gamePuzzleState, PuzzleBlockInstance& block, bool bDelayRefreshPan) override;
  PopedResult PopSelf(PuzzlePoppingMethod& popMethod, PuzzleNodeInstance* source, bool forcePop) override;
  void OnKill() override;
  static void RefreshPan(PuzzleBlockInstance& block);
};
