#pragma once
#include "puzzle/model/nodes/PuzzleNodeInstance.h"

/// The blocker at which a travelling line ends.
class PuzzleNodePropBlocker : public PuzzleNodeInstance {
 public:
  PuzzleNodePropBlocker(const NodeKey& key, PuzzleBlockInstance& block);

  /// No hit can be forced on it.
  PopedResult PopSelf(PuzzlePoppingMethod& popMethod, PuzzleNodeInstance* source, bool forcePop) override;
  bool CanMatch() const override;
};
