#pragma once
#include "puzzle/elements/spreading/Growth.h"
#include "puzzle/model/nodes/NodeKey.h"

/// Lets the foam of a board spread after each turn in which no foam was removed.
class ActiveFoamNodeManager : public Growth {
 public:
  static inline const NodeKey FOAM_KEY{NodeType::Foam, NodeValue::None};

  void Init(const BlockList& blocks);
  /// Only counts the cells with foam again.
  void ResetCurrentFoam(const BlockList& blocks);
  /// Must be called once in each turn. Returns true if the foam must spread now.
  bool UpdateInfo(const BlockList& blocks);
  /// Returns the cell to which the foam spreads, or null. Prefers cells that are least useful to the player.
  PuzzleBlockInstance* ChooseExpandPos(const BlockList& blocks) const;
  static PuzzleBlockInstance* ChooseExpandPosForNormalBlock(const BlockList& candidates);
  static PuzzleBlockInstance* ChooseExpandPosForItemBlock(const BlockList& candidates);
  void ExpandFoam(PuzzleBlockInstance& target);
};
