#pragma once
#include "engine/motion/tweens/Tween.h"

/// Counts running animations and calls back when the last one has ended. Copies share the same state, so lambdas can
/// capture the list by value.
class AnimList {
 public:
  /// Calls the action immediately. The action must make sure that FinishOneAction() is called when its animation ends.
  void StartAction(Callback<void()> action) const;
  void AppendTween(Tween tween) const;
  void FinishOneAction() const;
  /// Adds a callback. Callbacks that were set earlier are still called.
  void SetAllFinishCallBack(Callback<void()> callback) const;

 private:
  struct State {
    int runningActionCount = 0;
    std::vector<Callback<void()>> allFinishCB;
  };
  Shared<State> _state = std::make_shared<State>();
};
