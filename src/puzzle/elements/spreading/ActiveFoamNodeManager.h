#pragma once
#include "puzzle/elements/spreading/Growth.h"
#include "puzzle/model/nodes/NodeKey.h"

/// Lets a board's foam grow after a turn that spared it.
class ActiveFoamNodeManager : public Growth {
 public:
  static inline const NodeKey FOAM_KEY{NodeType::Foam, NodeValue::None};

  void Init(const BlockList& blocks);
  void ResetCurrentFoam(const BlockList& blocks);
  /// Once a turn: whether it is due to grow.
  bool UpdateInfo(const BlockList& blocks);
  /// It takes what the player will miss least.
  PuzzleBlockInstance* ChooseExpandPos(const BlockList& blocks) const;
  static PuzzleBlockInstance* ChooseExpandPosForNormalBlock(const BlockList& candidates);
  static PuzzleBlockInstance* ChooseExpandPosForItemBlock(const BlockList& candidates);
  void ExpandFoam(PuzzleBlockInstance& block);
};
