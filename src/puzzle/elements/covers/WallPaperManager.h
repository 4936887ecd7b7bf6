#pragma once
#include "puzzle/model/board/PuzzleDir.h"

class PuzzleBlockInstance;

/// The wallpaper of a board.
class WallPaperManager : public Tracked {
 public:
  void Pop(PuzzleBlockInstance&, PuzzleDir) {}  // TODO: wallpaper
};
