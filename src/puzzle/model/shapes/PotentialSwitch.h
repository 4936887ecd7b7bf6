#pragma once
#include "puzzle/model/NodeType.h"
#include "puzzle/model/board/FastVector2Int.h"

/// A possible move of the player: a swap or, if both positions are equal, a double tap on a special piece.
struct PotentialSwitch {
  /// Resets the type and the list of cells, but not the positions.
  void Clear() {
    ItemType = NodeType::None;
    MatchList.clear();
  }

  NodeType ItemType = NodeType::Normal;  // None: the move completes a shape; Normal: it activates a special piece
  FastVector2Int MatchPositionTo;
  FastVector2Int MatchPositionFrom;
  std::vector<FastVector2Int> MatchList;  // cells of the shape that already have the right colour
};
