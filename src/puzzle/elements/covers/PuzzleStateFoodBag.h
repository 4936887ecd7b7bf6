#pragma once
#include "puzzle/model/layers/NodePuzzleState.h"

/// A bag around a piece. The piece can still fall and match, but the player can only swap it with the exchange glove.
class PuzzleStateFoodBag : public NodePuzzleState {
 public:
  PuzzleStateFoodBag(NodeState s, int l, PuzzleNodeInstance* owner);

  PopableElementType PopableType() const override { return PopableElementType::FoodBag; }
  void InitGameState(Ref<GamePuzzleState> gamePuzzleState, PuzzleNodeInstance& node, float delay) override;
  PopedResult PopSelf(PuzzlePoppingMethod& popMethod, PuzzleNodeInstance* source, bool forcePop) override;
  InfluenceParam Influence(const InfluenceParam& influPara) override;
  bool CanSwitch() const override;
  bool CanChangeKey() const override;
  bool CanSpreadGrass() const override;
  bool CanPopNeighbour(const PuzzlePoppingMethod& popMethod) const override;

 private:
  static constexpr float HoldTime = 0.5f;  // seconds after a hit in which the piece ignores other hits

  void LetOwnerMatchAgain();

  int _lifeBeforePop;
};
