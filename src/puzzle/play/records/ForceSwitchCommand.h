#pragma once
#include "framework/MarlowGameEvent.h"

namespace Puzzle {
class ActionCommand;
}

/// Requests a move from outside, for example from an agent (a program that plays levels). The move is checked like the
/// player's own moves. If it is refused, GameSwitchFailEvent is raised.
class ForceSwitchCommand : public MarlowFramework::MarlowGameEvent {
 public:
  explicit ForceSwitchCommand(const Puzzle::ActionCommand& action);
  /// Takes the indices of two cells. If they are equal, the special piece in that cell pops.
  ForceSwitchCommand(int switchFrom, int switchTo);

  Shared<Puzzle::ActionCommand> command;
};
