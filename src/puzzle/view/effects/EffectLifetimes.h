#pragma once

/// Gives effects back to their pools in puzzle time. It takes no timer of the level: silent views play no effects, and
/// the order of the level's timers must be the same without them.
class EffectLifetimes : public Component {
 public:
  /// Without a time above 0 the effect stays.
  static void Limit(Ref<SceneObject> effect, float seconds);

 protected:
  void OnFrame() override;

 private:
  struct Life {
    Ref<SceneObject> effect;
    float end = 0;
  };
  std::vector<Life> _lives;
};
