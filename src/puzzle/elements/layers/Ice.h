#pragma once
#include "puzzle/model/layers/BlockPuzzleState.h"

/// Ice below the piece of its cell. Each pop in the cell damages it. Each lost hit point counts for the target.
class Ice : public BlockPuzzleState {
 public:
  Ice(NodeState s, int l, PuzzleBlockInstance* owner);

  PopableElementType PopableType() const override { return PopableElementType::Ice; }
  void InitGameState(Ref<GamePuzzleState> gamePuzzleState, PuzzleBlockInstance& block, bool bDelayRefreshPan) override;
  PopedResult PopSelf(PuzzlePoppingMethod& popMethod, PuzzleNodeInstance* source, bool forcePop) override;
  void OnKill() override;
  /// Updates the tiles on the four corners of the cell.
  static void RefreshPan(PuzzleBlockInstance& block);

 private:
  /// Shows the tile `name` on the corner of `anchor` if at least three of the four cells around this corner have ice.
  /// Otherwise removes the tile.
  static void Reset(PuzzleBlockInstance& anchor, const std::string& name);
};
