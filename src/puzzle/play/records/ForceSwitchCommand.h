#pragma once
#include "framework/MarlowGameEvent.h"

namespace Puzzle {
class ActionCommand;
}

/// Orders a move, which is then checked like the player's own. One that is refused ends in a GameSwitchFailEvent.
class ForceSwitchCommand : public MarlowFramework::MarlowGameEvent {
 public:
  explicit ForceSwitchCommand(const Puzzle::ActionCommand& action);
  /// By the indices of two cells; the same one twice sets off the special piece there.
  ForceSwitchCommand(int switchFrom, int switchTo);

  Shared<Puzzle::ActionCommand> command;
};
