#pragma once
#include "puzzle/model/board/BlockList.h"

/// Lets a board's foam grow after a turn that spared it.
class ActiveFoamNodeManager : public Tracked {
 public:
  // TODO: growing foam
  void Init(const BlockList&) {}
  bool UpdateInfo(const BlockList&) { return false; }
  PuzzleBlockInstance* ChooseExpandPos(const BlockList&) { return nullptr; }
  void ExpandFoam(PuzzleBlockInstance&) {}
  void ResetCurrentFoam(const BlockList&) {}
};
