#pragma once
#include "puzzle/elements/powers/PuzzlePowerType.h"

class PuzzleBlockInstance;
class PuzzleBoard;

/// The hammers and the exchange glove.
class PuzzlePowerManager : public Tracked {
 public:
  // TODO: arms the power and shows its mask. Until then none can be armed.
  bool TryPreparePower(PuzzleBoard*, PuzzlePowerType) { return false; }
  // TODO: strikes the cell, or picks it for the glove.
  bool TryUsePuzzleItem(PuzzlePowerType, PuzzleBlockInstance*) { return true; }
  // TODO: takes the mask away.
  void RemoveMaskEffect() {}
  // TODO: spends a glove.
  void DoUseExchangeGlove() {}
  // TODO: these light the cells that the glove reaches, and put them out.
  void ShowExchangeGloveEffect(PuzzleBlockInstance*, PuzzleBlockInstance*) {}
  void HideExchangeGloveEffect(PuzzleBlockInstance*) {}

  ExchangeGloveStatus exchangeGloveStatus = ExchangeGloveStatus::Idle;
};
