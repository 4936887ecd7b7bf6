#pragma once
#include "puzzle/model/layers/BlockPuzzleState.h"

/// One piece of a jigsaw. It covers one cell of the board, and protects this cell from all hits until the whole jigsaw
/// is complete.
class PuzzleStateJigsawBoard : public BlockPuzzleState {
 public:
  /// The tiles of the jigsaw's frame. The first one is drawn below the second.
  static inline const std::vector<std::string> Pans{"JigsawPanOutline", "JigsawPan"};

  PuzzleStateJigsawBoard(NodeState s, int l, PuzzleBlockInstance* owner);

  PopableElementType PopableType() const override { return PopableElementType::JigsawBoard; }
  void InitGameState(Ref<GamePuzzleState> gamePuzzleState, PuzzleBlockInstance& block, bool bDelayRefreshPan) override;
  PopedResult PopSelf(PuzzlePoppingMethod& popMethod, PuzzleNodeInstance* source, bool forcePop) override;
  void OnKill() override;
  bool CanMatch() const override { return false; }
  bool CanSwitch() const override { return false; }
  bool CanChangeKey() const override { return false; }
  bool CanDrop() const override { return false; }
  static void RefreshPan(PuzzleBlockInstance& block);
};
