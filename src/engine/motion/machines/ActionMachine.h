#pragma once
#include <optional>

#include "engine/core/Shared.h"
#include "engine/core/Table.h"
#include "engine/core/objects/Component.h"
#include "engine/motion/machines/Action.h"

namespace engine {

struct ActionTransition {
  std::string Event;  // "finished" is sent when all actions of the state have finished
  std::string To;
};

struct ActionState {
  std::string Name;
  std::vector<Shared<Action>> Actions;  // in a file: { "type": "CameraZoom", "fields": { … } }
  std::vector<ActionTransition> Transitions;
};

/// A state machine whose states run actions. It starts in the first frame step after it was enabled. A function of an
/// action may stop the machine, send events to it or destroy its object. The machine reacts when that function has
/// returned.
class ActionMachine : public Component {
 public:
  static constexpr const char* FinishedEvent = "finished";

  /// Does nothing if the current state has no transition for this event.
  void SendEvent(const std::string& name);
  /// Leaves the current state. The machine then does nothing until it is started again.
  void Stop();
  /// Starts from the start state in the next step.
  void Restart();
  /// Returns an empty text if the machine is stopped.
  std::string CurrentState() const;

  std::string Name;
  std::string StartState;  // empty: the first state
  std::vector<ActionState> States;
  Table<std::string, std::string> Texts;
  Table<std::string, int> Numbers;
  /// If true, the machine stops when it is disabled, and starts again when it is enabled. If false, it keeps its state.
  bool RestartOnEnable = true;

 protected:
  void OnEnabled() override;
  void OnFrame() override;
  void OnDisabled() override;
  void OnDestroyed() override;

 private:
  static constexpr int NoState = -1;
  static constexpr int MaxTransitions = 1000;  // per step; more mean an endless loop

  int FindState(const std::string& name) const;
  bool RequestTransition(std::string_view event);
  bool ShouldContinue() const;
  void CallAndFinishOnError(Action& action, void (Action::*step)());
  void StepUnfinishedActions();
  void EnterActions();
  void LeaveState();
  bool AllFinished() const;
  void RunTransitions();

  int _state = NoState;
  std::optional<int> _next;              // the requested state, or NoState to stop
  std::vector<Shared<Action>> _entered;  // actions of the current state that have started
  int64_t _entryFrame = 0;
  bool _startsNext = true;
  bool _isInsideAction = false;
};

}  // namespace engine
