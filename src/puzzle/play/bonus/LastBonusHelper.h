#pragma once
#include "framework/MarlowGameEvent.h"
#include "puzzle/model/NodeType.h"

class PuzzleBlockInstance;
class PuzzleBoard;

/// A special piece has popped during the last bonus.
class LastBonusItemPopEvent : public MarlowFramework::MarlowGameEvent {
 public:
  NodeType type = NodeType::None;
};

/// Turns the moves that a won level has left into special pieces and coins.
class LastBonusHelper {
 public:
  static Routine DoLastBonus(PuzzleBoard* currentBoard, Callback<void(PuzzleBlockInstance*)> generateNode);
  // TODO: true while the bonus sets off what is on the board.
  static bool CanMergedItemPop() { return false; }
  static void PlayLastBonusCoinAnimation(PuzzleBlockInstance*) {}  // TODO: the coins' flight

  static inline LastBonusItemPopEvent sLastBonusItemPopEvent;
};
