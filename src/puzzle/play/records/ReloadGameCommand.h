#pragma once
#include "framework/MarlowGameEvent.h"

namespace Puzzle {
class PuzzleGameFullInfo;
}

/// Has the running level go on from a save.
class ReloadGameCommand : public MarlowFramework::MarlowGameEvent {
 public:
  explicit ReloadGameCommand(const Puzzle::PuzzleGameFullInfo& save);

  Shared<Puzzle::PuzzleGameFullInfo> info;
};
