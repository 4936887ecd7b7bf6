#pragma once
#include "engine/core/Link.h"
#include "puzzle/model/layers/PuzzleState.h"

/// Base class of the layers that belong to a cell.
class BlockPuzzleState : public PuzzleState {
 public:
  BlockPuzzleState(NodeState s, int l, PuzzleBlockInstance* owner);

  PROPERTY PuzzleBlockInstance* Owner() const { return _owner; }
  bool CanPop(const PuzzlePoppingMethod& popMethod) const override;
  NodeType GetOwnerType() const override;
  FastVector2Int GetOwnerCoord() const override;
  /// `gamePuzzleState` is null for layers without a view.
  virtual void InitGameState(Ref<GamePuzzleState> gamePuzzleState, PuzzleBlockInstance& block, bool bDelayRefreshPan);

 protected:
  Link<PuzzleBlockInstance> _owner;
};

/// Marks a cell in which no popsicle may be hidden under the ice.
class NoHidden : public BlockPuzzleState {
 public:
  NoHidden(NodeState s, int l, PuzzleBlockInstance* owner);

  PopableElementType PopableType() const override { return PopableElementType::NoHidden; }
  PopedResult PopSelf(PuzzlePoppingMethod& popMethod, PuzzleNodeInstance* source, bool forcePop) override;
  void InitGameState(Ref<GamePuzzleState> gamePuzzleState, PuzzleBlockInstance& block, bool bDelayRefreshPan) override;
};
