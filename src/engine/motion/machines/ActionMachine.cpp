#include "engine/motion/machines/ActionMachine.h"

namespace engine {

void ActionMachine::SendEvent(const std::string& name) {
  if (!name.empty() && RequestTransition(name)) RunTransitions();
}

void ActionMachine::Stop() {
  _startsNext = false;
  _next = NoState;
  RunTransitions();
}

void ActionMachine::Restart() {
  Stop();
  _startsNext = true;
}

std::string ActionMachine::CurrentState() const { return _state == NoState ? "" : States.at(_state).Name; }

void ActionMachine::OnEnabled() {
  _startsNext |= RestartOnEnable;
  if (!_entered.empty()) return;  // a loop over _entered may be running, so it must not be reallocated
  for (const ActionState& state : States) _entered.reserve(state.Actions.size());
}

void ActionMachine::OnDisabled() {
  if (RestartOnEnable) Stop();
}

void ActionMachine::OnDestroyed() { Stop(); }

void ActionMachine::OnFrame() {
  if (std::exchange(_startsNext, false) && !States.empty())
    _next = StartState.empty() ? 0 : FindState(StartState);
  else if (_state == NoState)
    return;
  else if (_entryFrame != Clock::Frame())
    StepUnfinishedActions();
  RunTransitions();
}

int ActionMachine::FindState(const std::string& name) const {
  auto found = std::ranges::find(States, name, &ActionState::Name);
  if (found != States.end()) return static_cast<int>(found - States.begin());
  Log::Error("The machine {} of {} has no state {}", Name, ObjectText(this), name);
  return NoState;
}

/// Requests the transition for an event. If one action sends several events, only the first one counts.
bool ActionMachine::RequestTransition(std::string_view event) {
  if (!ShouldContinue()) return false;
  const auto& transitions = States.at(_state).Transitions;
  auto found = std::ranges::find(transitions, event, &ActionTransition::Event);
  if (found == transitions.end()) return false;
  _next = FindState(found->To);
  return true;
}

bool ActionMachine::ShouldContinue() const {
  return _state != NoState && !_next && !IsDestroyed() && ActiveAndEnabled();
}

void ActionMachine::CallAndFinishOnError(Action& action, void (Action::*step)()) {
  _isInsideAction = true;
  try {
    (action.*step)();
  } catch (...) {
    ReportCurrentException("an action");
    action.Finish();  // an action that throws counts as finished, because its state might never end otherwise
  }
  _isInsideAction = false;
}

void ActionMachine::StepUnfinishedActions() {
  for (const Shared<Action>& action : _entered)
    if (!action->_finished && ShouldContinue()) CallAndFinishOnError(*action, &Action::Step);
}

void ActionMachine::EnterActions() {
  while (ShouldContinue() && _entered.size() < States.at(_state).Actions.size()) {
    // An action that could not be read is replaced by an empty one that has already finished.
    const Shared<Action>& authored = States[_state].Actions[_entered.size()];
    Action& action = *_entered.emplace_back(authored ? authored : Shared<Action>(std::make_shared<Action>()));
    action._machine = this;
    action._finished = !authored;
    ++action._entryCount;
    CallAndFinishOnError(action, &Action::Enter);
  }
}

void ActionMachine::LeaveState() {
  _state = NoState;
  for (const Shared<Action>& action : _entered) CallAndFinishOnError(*action, &Action::Exit);
  _entered.clear();
}

bool ActionMachine::AllFinished() const {
  return std::ranges::all_of(_entered, [](const Shared<Action>& action) { return action->_finished; });
}

/// Makes all transitions that are due, until a state has to wait.
void ActionMachine::RunTransitions() {
  if (_isInsideAction) return;
  for (int made = 0;; ++made) {
    EnterActions();
    if (AllFinished()) RequestTransition(FinishedEvent);
    if (!_next && !IsDestroyed()) return;
    LeaveState();  // an action's Exit() may call Stop() and change _next
    const int next = std::exchange(_next, std::nullopt).value_or(NoState);
    if (next == NoState || IsDestroyed()) return;
    if (made == MaxTransitions) return Log::Error("The machine {} of {} runs in a circle", Name, ObjectText(this));
    _state = next;
    _entryFrame = Clock::Frame();
  }
}

}  // namespace engine
