#pragma once
#include "puzzle/view/layers/GamePuzzleState.h"

/// The roll that peels a strip of wallpaper.
class GameStateWallPaperSpine : public GamePuzzleState {
 public:
  // TODO: fades out first.
  void Dead() { OnDead(); }
};
