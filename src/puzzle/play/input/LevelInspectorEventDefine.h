#pragma once
#include "framework/MarlowGameEvent.h"
#include "puzzle/elements/powers/PuzzlePowerType.h"

/// What the bars around the board and the player's input tell each other.
class LevelInspectorEventDefine {
 public:
  class ClickPowerEvent : public MarlowFramework::MarlowGameEvent {
   public:
    explicit ClickPowerEvent(PuzzlePowerType type = PuzzlePowerType::None) : PowerType(type) {}

    PuzzlePowerType PowerType;
  };

  class ClickInvalidAreaEvent : public MarlowFramework::MarlowGameEvent {};

  /// Used or put away.
  class UsePowerDoneEvent : public MarlowFramework::MarlowGameEvent {
   public:
    explicit UsePowerDoneEvent(PuzzlePowerType type = PuzzlePowerType::None) : PowerType(type) {}

    PuzzlePowerType PowerType;
  };

  class UseExchangeGloveDoneEvent : public MarlowFramework::MarlowGameEvent {};
};
