#pragma once
#include "puzzle/model/board/BlockList.h"
#include "puzzle/model/board/PuzzleDir.h"

/// The cells on which a flying popcorn piece lands: one for a single piece, two neighbours for a bar.
struct PuzzleBlockGroup {
  Vector3 MiddlePosition() const;

  BlockList Members;
  int Score = 0;
  PuzzleDir Dir = PuzzleDir::Right;
};
