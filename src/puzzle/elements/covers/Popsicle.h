#pragma once
#include "engine/core/Link.h"
#include "puzzle/model/board/BlockList.h"
#include "puzzle/model/layers/BlockPuzzleState.h"

/// Lies under the ice of several cells, and is found when all of them are free. It is in no stack: its life counts the
/// parts that are still hidden.
class Popsicle : public BlockPuzzleState {
 public:
  Popsicle(NodeState s, int l, PuzzleBlockInstance* owner);

  PopableElementType PopableType() const override { return PopableElementType::None; }
  void InitGameState(Ref<GamePuzzleState> gamePuzzleState, PuzzleBlockInstance& block, bool bDelayRefreshPan) override;
  PopedResult PopSelf(PuzzlePoppingMethod& popMethod, PuzzleNodeInstance* source, bool forcePop) override;
  /// Takes over the parts that lie under ice, and gives their number. The others are removed.
  int InitSubPopsicleOwner(const BlockList& blocks);
  void AdjustTransform(const BlockList& blocks);
  void OnSubPopsicleDestroy();
  void OnPopingAnimFinish();
};

/// The part of a popsicle in one cell.
class SubPopsicle : public BlockPuzzleState {
 public:
  SubPopsicle(NodeState s, int l, PuzzleBlockInstance* owner);

  PopableElementType PopableType() const override { return PopableElementType::Hidden; }
  /// The hit that breaks the ice above reaches it too.
  bool CanPop(const PuzzlePoppingMethod& popMethod) const override;
  PopedResult PopSelf(PuzzlePoppingMethod& popMethod, PuzzleNodeInstance* source, bool forcePop) override;

  Link<Popsicle> Owner;  // none until the board is complete
};
