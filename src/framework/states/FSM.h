// Interfaces of state machines. States and transitions have numbers as ids; 0 means "invalid".
#pragma once
#include <string>

#include "engine/core/Link.h"

namespace MarlowFramework {

/// The owner of a state machine. It is passed to the functions of the states.
class IFSMHost {
 public:
  virtual ~IFSMHost() = default;
  virtual std::string ToString() const = 0;
};

class IFSMTransition {
 public:
  virtual ~IFSMTransition() = default;
  virtual int GetUniqueId() const = 0;
  virtual std::string ToString() const = 0;
};

class IFSMState {
 public:
  virtual ~IFSMState() = default;
  virtual int GetUniqueId() const = 0;
  virtual std::string ToString() const = 0;
  virtual void AddTransition(const IFSMTransition* transition = nullptr, IFSMState* targetState = nullptr) = 0;
  virtual void DeleteTransition(const IFSMTransition* transition) = 0;
  virtual IFSMState* GetNextState(const IFSMTransition* transition = nullptr) = 0;
  virtual void DoBeforeEntering(IFSMHost* host = nullptr) = 0;
  virtual void DoBeforeLeaving(IFSMHost* host = nullptr) = 0;
  /// Called before Act() in each update, to change to another state if necessary.
  virtual void Reason(IFSMHost* host = nullptr) = 0;
  virtual void Act(IFSMHost* host = nullptr) = 0;
};

class IFSMSystem {
 public:
  virtual ~IFSMSystem() = default;
  PROPERTY virtual Link<IFSMState> CurrentState() const = 0;
  virtual bool PerformTransition(const IFSMTransition* transition, IFSMHost* host = nullptr) = 0;
  virtual std::string ToString() const = 0;
};

}  // namespace MarlowFramework
