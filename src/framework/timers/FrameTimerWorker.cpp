#include "framework/timers/FrameTimerWorker.h"

#include "engine/core/CustomErrorBoundary.h"
#include "engine/core/Log.h"
#include "framework/timers/TimerIds.h"

namespace MarlowFramework {

bool FrameTimerWorker::PendingAction::operator<(const PendingAction& other) const {
  return triggerTime != other.triggerTime ? triggerTime > other.triggerTime : id > other.id;
}

int FrameTimerWorker::StartTimer(double current, float seconds, engine::Callback<void()> action) {
  int id = TimerIds::Next();
  _queueingTimerActions.push_back({current + seconds, id, std::move(action)});
  return id;
}

void FrameTimerWorker::StopTimer(int timerID) { _queueingStopTimerActions.push_back(timerID); }

void FrameTimerWorker::ClearAll() {
  auto cleared = std::exchange(*this, {});  // moved out first: destructors of captured objects may start timers
}

void FrameTimerWorker::Update(float, double current) {
  for (PendingAction& action : _queueingTimerActions) AddTimerInternal(action);
  _queueingTimerActions.clear();
  for (size_t at = 0; at < _queueingStopTimerActions.size(); ++at) RemoveTimerInternal(_queueingStopTimerActions[at]);
  _queueingStopTimerActions.clear();

  while (!_actions.empty() && _actions.front().triggerTime <= current) {
    std::pop_heap(_actions.begin(), _actions.end());
    _executing.push_back(std::move(_actions.back()));
    _actions.pop_back();
  }
  for (size_t at = 0; at < _executing.size(); ++at)
    Invoke(engine::Callback(_executing[at].action));  // a copy, because the action may call ClearAll()
  _executing.clear();
}

void FrameTimerWorker::AddTimerInternal(PendingAction& action) {
  _actions.push_back(std::move(action));
  std::push_heap(_actions.begin(), _actions.end());
}

void FrameTimerWorker::RemoveTimerInternal(int timerID) {
  auto found =
      std::find_if(_actions.begin(), _actions.end(), [&](const PendingAction& action) { return action.id == timerID; });
  if (found == _actions.end()) return;
  Log::Info("remove {0}", timerID);
  PendingAction removed = std::move(*found);  // destroyed last: destructors of captured objects may stop timers
  _actions.erase(found);
  std::make_heap(_actions.begin(), _actions.end());
}

void FrameTimerWorker::Invoke(const engine::Callback<void()>& action) {
  try {
    if (!action) throw std::invalid_argument("there is nothing to call");
    action();
  } catch (...) {
    Log::Error("Timer Crash {0}", action.Text());
    Log::Exception("FrameLogicTimer");
    CustomErrorBoundary::ReportException("FrameLogicTimer");
  }
}

}  // namespace MarlowFramework
