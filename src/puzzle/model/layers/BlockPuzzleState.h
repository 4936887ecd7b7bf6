#pragma once
#include "engine/core/Link.h"
#include "puzzle/model/layers/PuzzleState.h"

/// Base of the layers that belong to a cell.
class BlockPuzzleState : public PuzzleState {
 public:
  BlockPuzzleState(NodeState s, int l, PuzzleBlockInstance* owner);

  PROPERTY PuzzleBlockInstance* Owner() const { return _owner; }
  bool CanPop(const PuzzlePoppingMethod& popMethod) const override;
  NodeType GetOwnerType() const override;
  FastVector2Int GetOwnerCoord() const override;
  /// The view is none for kinds that have none.
  virtual void InitGameState(Ref<GamePuzzleState> gamePuzzleState, PuzzleBlockInstance& block, bool bDelayRefreshPan);

 protected:
  Link<PuzzleBlockInstance> _owner;
};

/// Keeps hidden things out of its cell.
class NoHidden : public BlockPuzzleState {
 public:
  NoHidden(NodeState s, int l, PuzzleBlockInstance* owner);

  PopableElementType PopableType() const override { return PopableElementType::NoHidden; }
  PopedResult PopSelf(PuzzlePoppingMethod& popMethod, PuzzleNodeInstance* source, bool forcePop) override;
  void InitGameState(Ref<GamePuzzleState> gamePuzzleState, PuzzleBlockInstance& block, bool bDelayRefreshPan) override;
};
