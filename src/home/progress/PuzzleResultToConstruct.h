#pragma once

/// How the last level ended, as the home has heard it.
class PuzzleResultToConstruct {
 public:
  bool IsFail = false;  // TODO: set by the level's end, once the home reacts to it.
};
