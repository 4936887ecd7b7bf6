#pragma once
#include "framework/Singleton.h"
#include "home/progress/PuzzleResultToConstruct.h"

// TODO: loads the game and drives the home.
class ConstructManager : public MarlowFramework::Singleton<ConstructManager> {
 public:
  PROPERTY PuzzleResultToConstruct& PuzzleResult() { return _puzzleResult; }

 private:
  PuzzleResultToConstruct _puzzleResult;
};
