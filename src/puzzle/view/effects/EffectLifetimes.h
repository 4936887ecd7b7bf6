#pragma once

/// On an effect of which nothing is left to see after so much game time.
class EffectLength : public Component {
 public:
  float Seconds = 0;
};

/// Gives effects back to their pools in puzzle time. It takes no timer of the level: silent views play no effects, and
/// the order of the level's timers must be the same without them.
class EffectLifetimes : public Component {
 public:
  /// Without a time above 0 the effect stays. One that has played out goes back early, so that pools can be small.
  static void Limit(Ref<SceneObject> effect, float seconds);

 protected:
  void OnFrame() override;

 private:
  struct Life {
    Ref<SceneObject> effect;
    double end = 0;
    double playedOut = 0;  // in game time, on which particles run
  };
  std::vector<Life> _lives;
};
