#pragma once
#include "puzzle/model/pops/matches/PuzzlePopGroupClickTessel.h"

/// The match of a piece that has come to rest. Its special piece appears in the first cell of the shape that can take
/// one, wherever the piece landed.
class PuzzlePopGroupAutoCheck : public PuzzlePopGroupClickTessel {
 public:
  explicit PuzzlePopGroupAutoCheck(PuzzleNodeInstance& trigger);

 private:
  static PuzzleBlockInstance* GetChangeBlock(const BlockList& blocks);
};
