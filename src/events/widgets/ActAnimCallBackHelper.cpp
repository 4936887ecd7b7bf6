#include "events/widgets/ActAnimCallBackHelper.h"

void ActAnimCallBackHelper::AddCallback(Callback<void()> cb, const std::string& key) {
  _callBackActions[key].push_back(std::move(cb));
}

void ActAnimCallBackHelper::RemoveCallback(Callback<void()> cb, const std::string& key) {
  std::vector<Callback<void()>>* actions = _callBackActions.Find(key);
  if (!actions) return;
  const auto found = std::ranges::find(*actions, cb);
  if (found != actions->end()) actions->erase(found);
}

void ActAnimCallBackHelper::RemoveCallbackKey(const std::string& key) { _callBackActions.Remove(key); }

void ActAnimCallBackHelper::RemoveAllCallback() { _callBackActions.Clear(); }

void ActAnimCallBackHelper::OnActAnimEventTriggers(const std::string& key) {
  const auto actions = _callBackActions.Get(key);  // a copy, because a callback may remove itself or close the panel
  for (const auto& action : actions) action();
}

void ActAnimCallBackHelper::OnDestroyed() { RemoveAllCallback(); }
