#pragma once
#include "engine/core/Callback.h"
#include "engine/core/OwnedRecord.h"

namespace engine {

class ActionMachine;

/// One step of a state in an ActionMachine, set up in a file. The game has a class for each type of action. An action
/// that throws is treated as finished.
class Action : public OwnedRecord {
 public:
  /// True before the first Enter(), and after the action has finished. Stays the same when the state is left.
  bool Finished() const { return _finished; }

 protected:
  virtual void Enter() {}
  /// Called in each frame after the one with Enter(), until the action has finished.
  virtual void Step() {}
  /// Called when the machine leaves the action's state or is stopped.
  virtual void Exit() {}

  /// Marks the action as finished. The machine reacts when the running callback of the action returns, or in its next
  /// step.
  void Finish() { _finished = true; }
  /// Returns a callback that finishes the action later. The action also finishes when the last copy of the callback is
  /// destroyed. The callback has no effect if the action was entered again in the meantime.
  Callback<void()> Finisher();
  /// Null before the first Enter(), and after the machine was destroyed.
  Ref<ActionMachine> Machine() const { return _machine; }

 private:
  friend class ActionMachine;
  struct Promise;

  Ref<ActionMachine> _machine;
  int _entryCount = 0;
  bool _finished = true;
};

}  // namespace engine
