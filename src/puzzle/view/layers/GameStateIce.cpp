#include "puzzle/view/layers/GameStateIce.h"

// TODO: its looks, effects and sounds.
void GameStateIce::Pop(int life, Callback<void()> popFinish) {
  popFinish();
  if (life <= 0) OnDead();
}
