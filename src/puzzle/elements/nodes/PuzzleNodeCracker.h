#pragma once
#include "puzzle/model/nodes/PuzzleNodeInstance.h"

/// When one breaks, a chain runs through all that touch it and share its preset group.
class PuzzleNodeCracker : public PuzzleNodeInstance {
 public:
  using PuzzleNodeInstance::CanPop;
  static constexpr int MAX_DAMAGE = 99;

  PuzzleNodeCracker(const NodeKey& key, PuzzleBlockInstance& block);

  /// The hit that would break it makes it pop by itself instead.
  PopedResult PopSelf(PuzzlePoppingMethod& popMethod, PuzzleNodeInstance* source, bool forcePop) override;
  bool CanPop(const PuzzlePoppingMethod& popMethod, bool forcePop) const override;
  void PopNeighbour(const PuzzlePoppingMethod& popMethod, float delay);
};
