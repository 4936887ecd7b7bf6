#pragma once
#include "engine/core/Link.h"
#include "puzzle/model/pops/PuzzlePopGroup.h"

class PuzzlePopGroupClickTesselExecutor;

/// What a piece does where a swap or a double tap leaves it: it finds the shape and chooses the group that pops it.
/// No hit names this group, so it need not outlive its Pop.
class PuzzlePopGroupClickTessel : public PuzzlePopGroup {
 public:
  PuzzlePopGroupClickTessel(PuzzleNodeInstance& trigger, PuzzleBlockInstance& dstBlock);

  PuzzlePopGroupType GroupType() const override;
  bool CanPop() override;
  /// There is a shape, though some of it may still be falling.
  bool CanPopLater() const;
  bool IsMergeToItem() const override;

 protected:
  /// Leaves the search for a shape to the kind.
  explicit PuzzlePopGroupClickTessel(PuzzleNodeInstance& trigger);
  void Init(PuzzleNodeInstance& trigger, PuzzleBlockInstance& dstBlock, BlockList blocks, NodeType itemType);
  /// Whether the piece in the cell may give way to a special one.
  static bool CanChangeKey(PuzzleBlockInstance& block);

  void PutSourceStateInPopMethod() override;
  PuzzlePoppingMethod CreatePoppingMethod() override;
  void StartPop() override;

 private:
  Link<PuzzlePopGroupClickTesselExecutor> _popGroupInternal;
};
