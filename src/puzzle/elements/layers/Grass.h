#pragma once
#include "puzzle/model/layers/BlockPuzzleState.h"

/// Is never destroyed: pops that start on it carry it to the other cells they hit. Carried and planted grass has no
/// owner.
class Grass : public BlockPuzzleState {
 public:
  Grass(NodeState s, int l, PuzzleBlockInstance* owner);

  PopableElementType PopableType() const override { return PopableElementType::Grass; }
  /// It has no view of its own, only tiles.
  void InitGameState(Ref<GamePuzzleState> gamePuzzleState, PuzzleBlockInstance& block, bool bDelayRefreshPan) override;
  bool CanPop(const PuzzlePoppingMethod& popMethod) const override;
  PopedResult PopSelf(PuzzlePoppingMethod& popMethod, PuzzleNodeInstance* source, bool forcePop) override;
  void PopTarget(PuzzlePoppingMethod& popMethod, PuzzleBlockInstance& target) override;

  /// The pieces whose pops pick up the grass that they pass over.
  static inline const std::vector<NodeType> CanGetGrass{NodeType::H1, NodeType::V1, NodeType::Merged_HV1,
                                                        NodeType::Merged_HV3, NodeType::Cracker};

 private:
  static void PlayGrassAnimation(PuzzleBlockInstance& block);
};
