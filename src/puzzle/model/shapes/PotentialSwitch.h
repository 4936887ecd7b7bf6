#pragma once
#include "puzzle/model/NodeType.h"
#include "puzzle/model/board/FastVector2Int.h"

/// A move that the player could make. With both positions the same it is a tap on a special piece.
struct PotentialSwitch {
  /// The positions stay.
  void Clear() {
    ItemType = NodeType::None;
    MatchList.clear();
  }

  NodeType ItemType = NodeType::Normal;  // None for a move that completes a shape
  FastVector2Int MatchPositionTo;
  FastVector2Int MatchPositionFrom;
  std::vector<FastVector2Int> MatchList;  // the cells of the shape that have the colour already
};
