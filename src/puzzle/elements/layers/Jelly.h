#pragma once
#include "puzzle/model/layers/BlockPuzzleState.h"

/// Jelly around the piece of its cell. The piece can't move or match. Pops in the neighbouring cells also damage the
/// jelly.
class Jelly : public BlockPuzzleState {
 public:
  Jelly(NodeState s, int l, PuzzleBlockInstance* owner);

  PopableElementType PopableType() const override { return PopableElementType::Jelly; }
  void InitGameState(Ref<GamePuzzleState> gamePuzzleState, PuzzleBlockInstance& block, bool bDelayRefreshPan) override;
  PopedResult PopSelf(PuzzlePoppingMethod& popMethod, PuzzleNodeInstance* source, bool forcePop) override;
  InfluenceParam Influence(const InfluenceParam& influPara) override;
  void OnKill() override;
  bool CanDrop() const override { return false; }
  bool CanSwitch() const override { return false; }
  bool CanChangeKey() const override { return false; }
  bool CanMatch() const override { return false; }
  bool CanPopNeighbour(const PuzzlePoppingMethod&) const override { return false; }
  bool CanPopByNeighbour(const PuzzlePoppingMethod&) const override { return true; }

  /// Called when the jelly or the wallpaper of a cell is gone. Lets the piece look for a match.
  static void AutoCheck(PuzzleBlockInstance& block);
  /// Updates the tiles on the four corners of the cell.
  static void RefreshPan(PuzzleBlockInstance& block);

 private:
  /// Updates the view after a hit.
  void SetScene(const PuzzlePoppingMethod& popMethod);
};
