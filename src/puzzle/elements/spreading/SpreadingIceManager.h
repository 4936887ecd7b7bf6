#pragma once
#include "puzzle/model/board/BlockList.h"

/// Lets a board's ice grow after a turn that spared it.
class SpreadingIceManager : public Tracked {
 public:
  // TODO: spreading ice
  void Init(const BlockList&) {}
  bool UpdateInfo(const BlockList&) { return false; }
  PuzzleBlockInstance* ChooseExpandPos(const BlockList&) { return nullptr; }
  void ExpandSpreadingIce(PuzzleBlockInstance&) {}
};
