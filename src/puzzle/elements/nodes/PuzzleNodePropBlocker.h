#pragma once
#include "puzzle/model/nodes/PuzzleNodeInstance.h"

/// A blocker that stops the blast of a rocket.
class PuzzleNodePropBlocker : public PuzzleNodeInstance {
 public:
  PuzzleNodePropBlocker(const NodeKey& key, PuzzleBlockInstance& block);

  /// Ignores `forcePop`.
  PopedResult PopSelf(PuzzlePoppingMethod& popMethod, PuzzleNodeInstance* source, bool forcePop) override;
  bool CanMatch() const override;
};
