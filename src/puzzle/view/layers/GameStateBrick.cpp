#include "puzzle/view/layers/GameStateBrick.h"

#include "puzzle/view/PuzzleViews.h"

// TODO: its looks, effects and sounds.
void GameStateBrick::Pop(int walls, Callback<void()> popFinish) {
  popFinish();
  if (walls == 0) OnDead();
}

void GameStateBrick::OnDead() {
  PuzzleViews::After(0.25f, [view = Ref(this)] {  // the last wall is seen to break
    if (view) view->GamePuzzleState::OnDead();
  });
}
