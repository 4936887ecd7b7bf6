#pragma once
#include <deque>

/// Actions one after the other: each gets a callback that starts the next. These callbacks keep the queue, so the
/// sequence itself may go once it is started.
class ActionSequence {
 public:
  using PendingActionFunc = Callback<void(Callback<void()>)>;

  ActionSequence& AddAction(PendingActionFunc action);
  ActionSequence& AddDoTweenAction(PendingActionFunc action);
  void Start();
  void ExecuteNext();

 private:
  Shared<std::deque<PendingActionFunc>> mQueue = std::make_shared<std::deque<PendingActionFunc>>();
};
