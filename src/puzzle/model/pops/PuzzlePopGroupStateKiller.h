#pragma once
#include "puzzle/model/pops/PuzzlePopGroup.h"

/// Destroys a layer because its piece leaves the board. With `silencely`, the layer doesn't count for its target.
class PuzzlePopGroupStateKiller : public PuzzlePopGroup {
 public:
  PuzzlePopGroupStateKiller(PuzzleState& state, PuzzleNodeInstance& node, PuzzleBlockInstance* trigger, bool silencely);

  PuzzlePopGroupType GroupType() const override;
  bool CanPop() override;

 protected:
  PuzzlePoppingMethod CreatePoppingMethod() override;

  PuzzleState* _puzzleState;
  PuzzleNodeInstance* _puzzleNode;
  bool _isSilencely;
};

/// Destroys a layer of the piece.
class PuzzlePopGroupNodeStateKiller : public PuzzlePopGroupStateKiller {
 public:
  using PuzzlePopGroupStateKiller::PuzzlePopGroupStateKiller;

 protected:
  void StartPop() override;
};

/// Destroys a layer of the cell in which the piece was.
class PuzzlePopGroupBlockStateKiller : public PuzzlePopGroupStateKiller {
 public:
  using PuzzlePopGroupStateKiller::PuzzlePopGroupStateKiller;

 protected:
  void StartPop() override;
};
