#pragma once
#include "puzzle/model/pops/PuzzlePopGroup.h"

/// Ends a layer that goes with a leaving piece. Done silently, the layer does not count for its target.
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

/// For a layer of the piece itself.
class PuzzlePopGroupNodeStateKiller : public PuzzlePopGroupStateKiller {
 public:
  using PuzzlePopGroupStateKiller::PuzzlePopGroupStateKiller;

 protected:
  void StartPop() override;
};

/// For a layer of its cell.
class PuzzlePopGroupBlockStateKiller : public PuzzlePopGroupStateKiller {
 public:
  using PuzzlePopGroupStateKiller::PuzzlePopGroupStateKiller;

 protected:
  void StartPop() override;
};
