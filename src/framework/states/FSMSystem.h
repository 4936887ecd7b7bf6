#pragma once
#include "engine/core/Link.h"
#include "framework/states/FSMState.h"

namespace MarlowFramework {

/// A state machine. PerformTransition() switches the state and calls DoBeforeLeaving() and DoBeforeEntering(). The code
/// that uses the machine must own the states, enter the first state, and call Reason() and Act() of the current state
/// in each tick.
class FSMSystem : public IFSMSystem, public IFSMHost {
 public:
  PROPERTY int CurrentStateID() const { return mCurrentStateID; }
  PROPERTY Link<IFSMState> CurrentState() const override { return mCurrentState.Get(); }
  /// The first added state becomes the current state.
  virtual void AddState(FSMState* s);
  virtual void DeleteState(int id);
  /// Returns true if the machine has switched.
  bool PerformTransition(const IFSMTransition* transition, IFSMHost* host = nullptr) override;
  std::string ToString() const override;

 protected:
  std::vector<FSMState*> mStates;
  int mCurrentStateID = 0;
  Link<FSMState> mCurrentState;
};

}  // namespace MarlowFramework
