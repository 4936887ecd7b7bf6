#pragma once
#include "puzzle/model/layers/BlockPuzzleState.h"
#include "puzzle/model/layers/NodePuzzleState.h"

/// A water drop on a normal piece. It is collected when the piece pops.
class PuzzleStateWaterDrop : public NodePuzzleState {
 public:
  PuzzleStateWaterDrop(NodeState s, int l, PuzzleNodeInstance* owner);

  PopableElementType PopableType() const override { return PopableElementType::WaterDrop; }
  void InitGameState(Ref<GamePuzzleState> gamePuzzleState, PuzzleNodeInstance& node, float delay) override;
  PopedResult PopSelf(PuzzlePoppingMethod& popMethod, PuzzleNodeInstance* source, bool forcePop) override;
  InfluenceParam Influence(const InfluenceParam& influPara) override;
  bool CanPopNeighbour(const PuzzlePoppingMethod& popMethod) const override;
};

/// A water drop on a cell. It is collected by a pop in this cell, or by a match next to it.
class PuzzleStateWaterDrop2 : public BlockPuzzleState {
 public:
  PuzzleStateWaterDrop2(NodeState s, int l, PuzzleBlockInstance* owner);

  PopableElementType PopableType() const override { return PopableElementType::WaterDrop2; }
  void InitGameState(Ref<GamePuzzleState> gamePuzzleState, PuzzleBlockInstance& block, bool bDelayRefreshPan) override;
  PopedResult PopSelf(PuzzlePoppingMethod& popMethod, PuzzleNodeInstance* source, bool forcePop) override;
  InfluenceParam Influence(const InfluenceParam& influPara) override;
  bool CanPopNeighbour(const PuzzlePoppingMethod& popMethod) const override;
  bool CanPopByNeighbour(const PuzzlePoppingMethod& popMethod) const override;
};
