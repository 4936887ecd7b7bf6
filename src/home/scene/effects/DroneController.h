#pragma once

namespace engine {
class Animator;
}

/// The drone that delivers a decoration. The flight starts when the object is created, and the animation clip calls
/// PlayEnd() at its end.
class DroneController : public Component {
 public:
  /// Plays the drone's sound. The animation starts by itself, so `actName` is only logged.
  void ShowAction(const std::string& actName, Callback<void()> complete);
  /// Destroys the parent object together with the drone, then calls the callback.
  void PlayEnd(int state);

  Ref<Animator> ani;

 protected:
  void OnDestroyed() override;

 private:
  Callback<void()> _complete;
};
