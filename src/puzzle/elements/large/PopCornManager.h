#pragma once
#include "puzzle/model/board/BlockList.h"

class PuzzleBoard;

/// The popcorn of a board.
class PopCornManager : public Tracked {
 public:
  // TODO: popcorn
  void Init(PuzzleBoard&) {}
  void GeneratePopCorn(const BlockList&) {}
};
