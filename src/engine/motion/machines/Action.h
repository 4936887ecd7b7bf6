#pragma once
#include "engine/core/Callback.h"
#include "engine/core/OwnedRecord.h"

namespace engine {

class ActionMachine;

/// One authored step of a machine's state. Its kinds are classes of the game. One that ends in an error has finished.
class Action : public OwnedRecord {
 public:
  /// Also while its state is not the current one.
  bool Finished() const { return _finished; }

 protected:
  virtual void Enter() {}
  /// Each frame from the one after the entry, until it has finished.
  virtual void Step() {}
  /// Its state is left, also by a stop.
  virtual void Exit() {}

  /// Only marks it: the machine goes on when the action returns, or else in its own next step.
  void Finish() { _finished = true; }
  /// For later: ends this entry only, when it is called or when nobody is left who could call it.
  Callback<void()> Finisher();
  /// None before the first entry, and once it is gone.
  Ref<ActionMachine> Machine() const { return _machine; }

 private:
  friend class ActionMachine;
  struct Promise;

  Ref<ActionMachine> _machine;
  int _entry = 0;
  bool _finished = true;
};

}  // namespace engine
