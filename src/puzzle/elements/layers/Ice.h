#pragma once
#include "puzzle/model/layers/BlockPuzzleState.h"

/// Lies under the piece of its cell and cracks with each pop there. Every hit point counts for its target.
class Ice : public BlockPuzzleState {
 public:
  Ice(NodeState s, int l, PuzzleBlockInstance* owner);

  PopableElementType PopableType() const override { return PopableElementType::Ice; }
  void InitGameState(Ref<GamePuzzleState> gamePuzzleState, PuzzleBlockInstance& block, bool bDelayRefreshPan) override;
  PopedResult PopSelf(PuzzlePoppingMethod& popMethod, PuzzleNodeInstance* source, bool forcePop) override;
  void OnKill() override;
  /// Redraws the four corners of the cell.
  static void RefreshPan(PuzzleBlockInstance& block);

 private:
  /// A corner is filled where three or four iced cells meet.
  static void Reset(PuzzleBlockInstance& anchor, const std::string& name);
};
