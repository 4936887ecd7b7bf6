#include "framework/utilities/AnimList.h"

void AnimList::StartAction(Callback<void()> action) const {
  ++_state->runningActionCount;  // increment first: the action may finish before it returns
  action();
}

void AnimList::AppendTween(Tween tween) const {
  ++_state->runningActionCount;
  Sequence().Append(std::move(tween)).Call([list = *this] { list.FinishOneAction(); });
}

void AnimList::FinishOneAction() const {
  if (--_state->runningActionCount > 0) return;
  _state->runningActionCount = 0;
  for (const Callback<void()>& callback : std::vector(_state->allFinishCB)) callback();
}

void AnimList::SetAllFinishCallBack(Callback<void()> callback) const {
  if (callback) _state->allFinishCB.push_back(std::move(callback));
}
