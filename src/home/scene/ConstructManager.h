#pragma once
#include "engine/draw/Camera.h"
#include "framework/Singleton.h"
#include "home/progress/PuzzleResultToConstruct.h"

// TODO: loads the game and drives the home.
class ConstructManager : public MarlowFramework::Singleton<ConstructManager> {
 public:
  PROPERTY bool IsScreenplayBlock() const { return false; }  // TODO: a screenplay that holds the input answers.
  PROPERTY PuzzleResultToConstruct& PuzzleResult() { return _puzzleResult; }
  PROPERTY Ref<Camera> GameCamera() const { return nullptr; }

 private:
  PuzzleResultToConstruct _puzzleResult;
};
