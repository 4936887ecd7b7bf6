#pragma once
#include "engine/motion/tweens/Tween.h"

/// Counts running animations and tells when the last has ended. Copies are the same list: closures take one along.
class AnimList {
 public:
  /// The action runs at once, and sees to it that FinishOneAction is called.
  void StartAction(Callback<void()> action) const;
  void AppendTween(Tween tween) const;
  void FinishOneAction() const;
  /// Beside the earlier ones.
  void SetAllFinishCallBack(Callback<void()> callback) const;

 private:
  struct State {
    int runningActionCount = 0;
    std::vector<Callback<void()>> allFinishCB;
  };
  Shared<State> _state = std::make_shared<State>();
};
