#pragma once
#include "engine/core/Link.h"
#include "puzzle/model/layers/PuzzleState.h"

/// Base class of the layers that belong to a piece and move with it.
class NodePuzzleState : public PuzzleState {
 public:
  NodePuzzleState(NodeState s, int l, PuzzleNodeInstance* owner);

  bool CanPop(const PuzzlePoppingMethod& popMethod) const override;
  virtual void InitGameState(Ref<GamePuzzleState> gamePuzzleState, PuzzleNodeInstance& node, float delay);

 protected:
  Link<PuzzleNodeInstance> _owner;
};
