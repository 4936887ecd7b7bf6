#pragma once
#include "engine/core/Link.h"
#include "framework/states/FSMState.h"

namespace MarlowFramework {

/// Switches between states and runs their leaving and entering steps. Whoever builds a machine on it keeps the states,
/// enters the first one when it starts, and runs Reason and Act of the current one at each tick.
class FSMSystem : public IFSMSystem, public IFSMHost {
 public:
  PROPERTY int CurrentStateID() const { return mCurrentStateID; }
  PROPERTY Link<IFSMState> CurrentState() const override { return mCurrentState.Get(); }
  /// The first state added is the current one.
  virtual void AddState(FSMState* s);
  virtual void DeleteState(int id);
  /// True when the machine switched.
  bool PerformTransition(const IFSMTransition* transition, IFSMHost* host = nullptr) override;
  std::string ToString() const override;

 protected:
  std::vector<FSMState*> mStates;
  int mCurrentStateID = 0;
  Link<FSMState> mCurrentState;
};

}  // namespace MarlowFramework
