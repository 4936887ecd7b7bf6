#include "framework/utilities/ActionSequence.h"

ActionSequence& ActionSequence::AddAction(PendingActionFunc action) {
  mQueue->push_back(std::move(action));
  return *this;
}

ActionSequence& ActionSequence::AddDoTweenAction(PendingActionFunc action) { return AddAction(std::move(action)); }

void ActionSequence::Start() { ExecuteNext(); }

void ActionSequence::ExecuteNext() {
  if (mQueue->empty()) return;
  PendingActionFunc action = std::move(mQueue->front());
  mQueue->pop_front();
  action([sequence = *this] { ActionSequence(sequence).ExecuteNext(); });
}
