#pragma once

/// Stores how long an effect is visible, in seconds of game time.
class EffectLength : public Component {
 public:
  float Seconds = 0;
};

/// Despawns effects after a given time on the level's clock (PuzzleTimer). Doesn't use the timers of the level:
/// headless views play no effects, but the order of the level's timers must be the same with and without effects.
class EffectLifetimes : public Component {
 public:
  /// Despawns the effect after this many seconds on the level's clock. If the effect has an EffectLength, despawns it
  /// as soon as nothing of it is visible, to keep the pools small. If `seconds` is 0 or less, the effect stays.
  static void DespawnAfter(Ref<SceneObject> effect, float seconds);

 protected:
  void OnFrame() override;

 private:
  struct Life {
    Ref<SceneObject> effect;
    double end = 0;
    /// End of the visible part, in game time, because particles use that clock.
    double playedOut = 0;
  };
  std::vector<Life> _lives;
};
