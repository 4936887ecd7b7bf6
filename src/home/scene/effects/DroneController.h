#pragma once

namespace engine {
class Animator;
}

/// The drone that delivers a decoration. It flies as soon as it is made; its clip calls PlayEnd.
class DroneController : public Component {
 public:
  void ShowAction(const std::string& actName, Callback<void()> complete);
  /// Calls back, and destroys its parent.
  void PlayEnd(int state);

  Ref<Animator> ani;

 protected:
  void OnDestroyed() override;

 private:
  Callback<void()> _complete;
};
