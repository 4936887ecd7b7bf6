#pragma once
#include "framework/MarlowGameEvent.h"
#include "puzzle/elements/powers/PuzzlePowerType.h"

/// Events that the bars around the board and PuzzleSwitchNodeManager send to each other.
class LevelInspectorEventDefine {
 public:
  class ClickPowerEvent : public MarlowFramework::MarlowGameEvent {
   public:
    explicit ClickPowerEvent(PuzzlePowerType type = PuzzlePowerType::None) : PowerType(type) {}

    PuzzlePowerType PowerType;
  };

  class ClickInvalidAreaEvent : public MarlowFramework::MarlowGameEvent {};

  /// The power was used or deactivated.
  class UsePowerDoneEvent : public MarlowFramework::MarlowGameEvent {
   public:
    explicit UsePowerDoneEvent(PuzzlePowerType type = PuzzlePowerType::None) : PowerType(type) {}

    PuzzlePowerType PowerType;
  };

  class UseExchangeGloveDoneEvent : public MarlowFramework::MarlowGameEvent {};
};
