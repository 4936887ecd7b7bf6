#include "puzzle/view/layers/GameStateChain.h"

// TODO: its looks, effects and sounds.
void GameStateChain::Pop(int life, Callback<void()> popFinish) {
  popFinish();
  if (life <= 0) OnDead();
}
