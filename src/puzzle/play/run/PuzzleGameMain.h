#pragma once
#include "puzzle/play/run/PuzzleGameStatistics.h"

/// The running level.
class PuzzleGameMain {
 public:
  PROPERTY static Ref<PuzzleGameStatistics> GameStatistics() { return nullptr; }  // TODO: once levels run
};
