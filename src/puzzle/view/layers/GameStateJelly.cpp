#include "puzzle/view/layers/GameStateJelly.h"

// TODO: its looks, effects and sounds.
void GameStateJelly::Pop(int life, Callback<void()> popFinish) {
  popFinish();
  if (life <= 0) OnDead();
}
