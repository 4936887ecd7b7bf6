#pragma once
#include "puzzle/model/layers/BlockPuzzleState.h"

/// A chain keeps the piece of its cell in place. The piece can still be part of a match, and that damages the chain.
class Chain : public BlockPuzzleState {
 public:
  Chain(NodeState s, int l, PuzzleBlockInstance* owner);

  PopableElementType PopableType() const override { return PopableElementType::Chain; }
  void InitGameState(Ref<GamePuzzleState> gamePuzzleState, PuzzleBlockInstance& block, bool bDelayRefreshPan) override;
  PopedResult PopSelf(PuzzlePoppingMethod& popMethod, PuzzleNodeInstance* source, bool forcePop) override;
  InfluenceParam Influence(const InfluenceParam& influPara) override;
  bool CanDrop() const override { return false; }
  bool CanSwitch() const override { return false; }
  bool CanChangeKey() const override { return false; }
  bool CanPopNeighbour(const PuzzlePoppingMethod&) const override { return false; }
  bool CanSpreadGrass() const override;

 private:
  /// Updates the view after a hit.
  void SetScene(const PuzzlePoppingMethod& popMethod);

  int _lifeBeforePop;
};
