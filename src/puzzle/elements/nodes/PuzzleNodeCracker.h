#pragma once
#include "puzzle/model/nodes/PuzzleNodeInstance.h"

/// A cracker. When it breaks, all connected crackers with the same PresetGroupID break one after another.
class PuzzleNodeCracker : public PuzzleNodeInstance {
 public:
  using PuzzleNodeInstance::CanPop;
  static constexpr int MAX_DAMAGE = 99;

  PuzzleNodeCracker(const NodeKey& key, PuzzleBlockInstance& block);

  /// A hit that would use up the hit points doesn't destroy the cracker. Instead, it starts a forced pop, which also
  /// breaks the connected crackers.
  PopedResult PopSelf(PuzzlePoppingMethod& popMethod, PuzzleNodeInstance* source, bool forcePop) override;
  bool CanPop(const PuzzlePoppingMethod& popMethod, bool forcePop) const override;
  void PopNeighbour(const PuzzlePoppingMethod& popMethod, float delay);
};
