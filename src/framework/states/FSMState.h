#pragma once
#include "framework/states/FSM.h"

namespace MarlowFramework {

/// A state with its transitions. It must exist as long as its state machine, and is usually a member of it.
class FSMState : public IFSMState {
 public:
  std::string ToString() const override;
  void AddTransition(const IFSMTransition* transition, IFSMState* targetState) override;
  void DeleteTransition(const IFSMTransition* transition) override;
  /// Returns the InvalidState if this state has no such transition.
  IFSMState* GetNextState(const IFSMTransition* transition) override;
  /// DoBeforeEntering(), DoBeforeLeaving(), Reason() and Act() do nothing here. States override them.
  void DoBeforeEntering(IFSMHost* host) override;
  void DoBeforeLeaving(IFSMHost* host) override;
  void Reason(IFSMHost* host) override;
  void Act(IFSMHost* host) override;

 private:
  Table<int, IFSMState*> m_map;
};

/// A null object: its only instance means "no state".
class InvalidState : public IFSMState {
 public:
  static InvalidState* GetInvalidState();
  /// Returns true unless the state is null or the InvalidState.
  static bool IsValidState(const IFSMState* state = nullptr);
  int GetUniqueId() const override { return 0; }
  std::string ToString() const override;
  void AddTransition(const IFSMTransition*, IFSMState*) override {}
  void DeleteTransition(const IFSMTransition*) override {}
  IFSMState* GetNextState(const IFSMTransition*) override { return this; }
  void DoBeforeEntering(IFSMHost*) override {}
  void DoBeforeLeaving(IFSMHost*) override {}
  void Reason(IFSMHost*) override {}
  void Act(IFSMHost*) override {}
};

}  // namespace MarlowFramework
