#pragma once
#include "engine/core/Link.h"
#include "puzzle/model/pops/PuzzlePopGroup.h"

class PuzzlePopGroupClickTesselExecutor;

/// The pop of one piece after a swap or a double tap. Looks for the shape that the piece completes, and creates a
/// PuzzlePopGroupClickTesselExecutor that pops the shape. After Pop(), only the executor is still needed, so this
/// object can be destroyed.
class PuzzlePopGroupClickTessel : public PuzzlePopGroup {
 public:
  PuzzlePopGroupClickTessel(PuzzleNodeInstance& trigger, PuzzleBlockInstance& dstBlock);

  PuzzlePopGroupType GroupType() const override;
  /// True if the match, or the special piece, can pop now.
  bool CanPop() override;
  /// True if the piece is part of a match, even if some pieces of the match are still falling. Also true for a special
  /// piece.
  bool CanPopLater() const;
  bool IsMergeToItem() const override;

 protected:
  /// For subclasses that look for the match themselves.
  explicit PuzzlePopGroupClickTessel(PuzzleNodeInstance& trigger);
  void Init(PuzzleNodeInstance& trigger, PuzzleBlockInstance& dstBlock, BlockList blocks, NodeType itemType);
  /// True if the piece in the cell may be replaced by a special piece.
  static bool CanChangeKey(PuzzleBlockInstance& block);

  void PutSourceStateInPopMethod() override;
  PuzzlePoppingMethod CreatePoppingMethod() override;
  void StartPop() override;

 private:
  Link<PuzzlePopGroupClickTesselExecutor> _popGroupInternal;
};
