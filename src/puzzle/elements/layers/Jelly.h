#pragma once
#include "puzzle/model/layers/BlockPuzzleState.h"

/// A cage in which the piece neither moves nor matches. Pops next to it break it too.
class Jelly : public BlockPuzzleState {
 public:
  Jelly(NodeState s, int l, PuzzleBlockInstance* owner);

  PopableElementType PopableType() const override { return PopableElementType::Jelly; }
  void InitGameState(Ref<GamePuzzleState> gamePuzzleState, PuzzleBlockInstance& block, bool bDelayRefreshPan) override;
  PopedResult PopSelf(PuzzlePoppingMethod& popMethod, PuzzleNodeInstance* source, bool forcePop) override;
  InfluenceParam Influence(const InfluenceParam& influPara) override;
  void OnKill() override;
  bool CanDrop() const override { return false; }
  bool CanSwitch() const override { return false; }
  bool CanChangeKey() const override { return false; }
  bool CanMatch() const override { return false; }
  bool CanPopNeighbour(const PuzzlePoppingMethod&) const override { return false; }
  bool CanPopByNeighbour(const PuzzlePoppingMethod&) const override { return true; }

  /// A piece that has just been uncovered looks for a match.
  static void AutoCheck(PuzzleBlockInstance& block);
  static void RefreshPan(PuzzleBlockInstance& block);

 private:
  void SetScene(const PuzzlePoppingMethod& popMethod);
};
