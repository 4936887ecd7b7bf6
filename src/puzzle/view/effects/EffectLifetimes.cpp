#include "puzzle/view/effects/EffectLifetimes.h"

#include "framework/timers/PuzzleTimer.h"
#include "puzzle/play/run/GameMain.h"

void EffectLifetimes::DespawnAfter(Ref<SceneObject> effect, float seconds) {
  if (!effect) return;
  std::vector<Life>& lives = GameMain::Instance()->TopLayer->Object()->GetOrAdd<EffectLifetimes>()->_lives;
  // Remove the effect's old entry, which still exists if the effect was despawned early and taken from the pool again.
  std::erase_if(lives, [&](const Life& life) { return life.effect == effect; });
  if (seconds <= 0) return;
  Ref<EffectLength> length = effect->Get<EffectLength>();
  lives.push_back({effect, PuzzleTimer::time() + seconds, length ? Clock::Time() + length->Seconds : HUGE_VAL});
}

void EffectLifetimes::OnFrame() {
  if (!GameMain::Instance()->IsRunning) return _lives.clear();  // the end of the level has despawned all effects
  std::erase_if(_lives, [now = PuzzleTimer::time()](const Life& life) {
    bool over = now >= life.end || Clock::Time() > life.playedOut;
    if (over && life.effect) GameMain::UnloadObject(life.effect);
    return over;
  });
}
