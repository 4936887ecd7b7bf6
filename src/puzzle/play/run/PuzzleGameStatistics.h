#pragma once

// TODO: what happens during a level.
class PuzzleGameStatistics : public Tracked {
 public:
  struct PuzzleInfo {
    std::vector<int> StepsPerSubBoard;
  };
  PuzzleInfo GamePuzzleInfo;
};
