#pragma once
#include <optional>

#include "engine/core/Shared.h"
#include "engine/core/Table.h"
#include "engine/core/objects/Component.h"
#include "engine/motion/machines/Action.h"

namespace engine {

struct ActionTransition {
  std::string Event;  // "finished" comes when all actions of the state have finished
  std::string To;
};

struct ActionState {
  std::string Name;
  std::vector<Shared<Action>> Actions;  // in a file: { "type": "CameraZoom", "fields": { … } }
  std::vector<ActionTransition> Transitions;
};

/// Runs states of authored actions. It starts in its first frame step after it was switched on, never inside that call.
/// An action may stop it, send it events and destroy its object: all that takes effect when the action returns.
class ActionMachine : public Component {
 public:
  static constexpr const char* FinishedEvent = "finished";

  /// Nothing happens without a transition of that name in the current state.
  void SendEvent(const std::string& name);
  /// Leaves the current state, and stands until it is started again.
  void Stop();
  /// From the start state, in its next step.
  void Restart();
  /// Empty while it stands.
  std::string CurrentState() const;

  std::string Name;
  std::string StartState;  // empty: the first
  std::vector<ActionState> States;
  Table<std::string, std::string> Texts;
  Table<std::string, int> Numbers;
  /// Without it, switching off and on goes on in the same state.
  bool RestartOnEnable = true;

 protected:
  void OnEnabled() override;
  void OnFrame() override;
  void OnDisabled() override;
  void OnDestroyed() override;

 private:
  static constexpr int NoState = -1;
  static constexpr int MaxTransitions = 1000;  // in one go

  int FindState(const std::string& name) const;
  bool Ask(std::string_view event);
  bool GoesOn() const;
  void Call(Action& action, void (Action::*step)());
  void StepActions();
  void EnterActions();
  void ExitActions();
  bool AllFinished() const;
  void Settle();

  int _state = NoState;
  std::optional<int> _next;              // asked for, and not yet made
  std::vector<Shared<Action>> _entered;  // of the current state
  int64_t _entryFrame = 0;
  bool _startsNext = true;
  bool _isInsideAction = false;
};

}  // namespace engine
