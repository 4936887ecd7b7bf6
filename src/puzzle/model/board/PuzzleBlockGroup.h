#pragma once
#include "puzzle/model/board/BlockList.h"
#include "puzzle/model/board/PuzzleDir.h"

/// Cells that a piece of popcorn may land on together.
struct PuzzleBlockGroup {
  Vector3 MiddlePosition() const;

  BlockList Members;
  int Score = 0;
  PuzzleDir Dir = PuzzleDir::Right;
};
