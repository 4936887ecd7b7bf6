#pragma once
#include "framework/MarlowGameEvent.h"

namespace Puzzle {
class PuzzleGameFullInfo;
}

/// Replaces the state of the running level with a saved one.
class ReloadGameCommand : public MarlowFramework::MarlowGameEvent {
 public:
  explicit ReloadGameCommand(const Puzzle::PuzzleGameFullInfo& save);

  Shared<Puzzle::PuzzleGameFullInfo> info;
};
