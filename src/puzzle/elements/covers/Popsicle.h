#pragma once
#include "engine/core/Link.h"
#include "puzzle/model/board/BlockList.h"
#include "puzzle/model/layers/BlockPuzzleState.h"

/// A popsicle that is hidden under the ice of several cells. It is found when the ice is gone from all of them. The
/// cells only contain its parts (SubPopsicle) as layers. `Life` is the number of parts that are still hidden.
class Popsicle : public BlockPuzzleState {
 public:
  Popsicle(NodeState s, int l, PuzzleBlockInstance* owner);

  PopableElementType PopableType() const override { return PopableElementType::None; }
  void InitGameState(Ref<GamePuzzleState> gamePuzzleState, PuzzleBlockInstance& block, bool bDelayRefreshPan) override;
  /// Does nothing: hits only affect the parts (SubPopsicle).
  PopedResult PopSelf(PuzzlePoppingMethod& popMethod, PuzzleNodeInstance* source, bool forcePop) override;
  /// Connects the parts that are under ice with this popsicle, and returns their number. Removes all other parts from
  /// their cells.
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
  /// Doesn't check LastPopInfo, which allows each pop group to hit a cell only once. So the hit that breaks the ice
  /// also reaches the part below the ice.
  bool CanPop(const PuzzlePoppingMethod& popMethod) const override;
  PopedResult PopSelf(PuzzlePoppingMethod& popMethod, PuzzleNodeInstance* source, bool forcePop) override;

  Link<Popsicle> Owner;  // null until the whole board has been created
};
