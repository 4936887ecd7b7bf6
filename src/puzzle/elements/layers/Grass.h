#pragma once
#include "puzzle/model/layers/BlockPuzzleState.h"

/// Grass is never destroyed. If a pop starts on grass, the pop spreads the grass to the other cells that it hits. For
/// grass that was created in this way, `_owner` is null.
class Grass : public BlockPuzzleState {
 public:
  Grass(NodeState s, int l, PuzzleBlockInstance* owner);

  PopableElementType PopableType() const override { return PopableElementType::Grass; }
  /// Grass has no view of its own. This only updates the tiles around the cell.
  void InitGameState(Ref<GamePuzzleState> gamePuzzleState, PuzzleBlockInstance& block, bool bDelayRefreshPan) override;
  bool CanPop(const PuzzlePoppingMethod& popMethod) const override;
  PopedResult PopSelf(PuzzlePoppingMethod& popMethod, PuzzleNodeInstance* source, bool forcePop) override;
  void PopTarget(PuzzlePoppingMethod& popMethod, PuzzleBlockInstance& target) override;

  /// If the blast of one of these pieces passes over grass, it spreads the grass from there on.
  static inline const std::vector<NodeType> CanGetGrass{NodeType::H1, NodeType::V1, NodeType::Merged_HV1,
                                                        NodeType::Merged_HV3, NodeType::Cracker};

 private:
  static void PlayGrassAnimation(PuzzleBlockInstance& block);
};
