#pragma once

/// Returns its object to PoolBoss, LifeSeconds after it was spawned.
class TimedDespawner : public Component {
 public:
  void OnSpawned();

  float LifeSeconds = 5;
  bool StartTimerOnSpawn = true;

 protected:
  void OnWake() override;

 private:
  Routine DespawnAfterLifetime();

  Running _timer;
};
