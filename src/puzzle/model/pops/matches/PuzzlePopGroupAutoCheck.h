#pragma once
#include "puzzle/model/pops/matches/PuzzlePopGroupClickTessel.h"

/// The match that a piece completes when it becomes idle, for example after falling. A new special piece appears in the
/// first cell of the shape that can hold one, not necessarily where the piece landed.
class PuzzlePopGroupAutoCheck : public PuzzlePopGroupClickTessel {
 public:
  explicit PuzzlePopGroupAutoCheck(PuzzleNodeInstance& trigger);

 private:
  static PuzzleBlockInstance* GetChangeBlock(const BlockList& blocks);
};
