#include "puzzle/play/bonus/LastBonusHelper.h"

#include "puzzle/play/run/PuzzleGameMain.h"

// TODO: spends the moves and earns the coins first.
Routine LastBonusHelper::DoLastBonus(PuzzleBoard*, Callback<void(PuzzleBlockInstance*)>) {
  co_await NextFrame();
  PuzzleGameMain::Instance()->TransitionTo(GameState::GameOver);
}
