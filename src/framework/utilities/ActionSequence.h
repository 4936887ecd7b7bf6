#pragma once
#include <deque>

/// Runs actions one after the other. Each action gets a callback; calling it starts the next action. The callbacks keep
/// the queue alive, so the ActionSequence can be destroyed after Start().
class ActionSequence {
 public:
  using PendingActionFunc = Callback<void(Callback<void()>)>;

  ActionSequence& AddAction(PendingActionFunc action);
  /// Same as AddAction().
  ActionSequence& AddDoTweenAction(PendingActionFunc action);
  void Start();
  void ExecuteNext();

 private:
  Shared<std::deque<PendingActionFunc>> mQueue = std::make_shared<std::deque<PendingActionFunc>>();
};
