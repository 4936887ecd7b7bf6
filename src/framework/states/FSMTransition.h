#pragma once
#include "framework/states/FSM.h"

namespace MarlowFramework {

/// The id of a transition is the id of the state that it leads to. So one object is enough for all transitions to that
/// state.
class FSMTransition : public IFSMTransition {
 public:
  explicit FSMTransition(int targetId);
  int GetUniqueId() const override { return mTargetState; }
  std::string ToString() const override;

 private:
  int mTargetState;
};

/// A null object: its only instance means "no transition".
class InvalidTransition : public IFSMTransition {
 public:
  static InvalidTransition* GetInvalidTransitionInstance();
  /// Returns true unless the transition is null or the InvalidTransition.
  static bool IsValidTransition(const IFSMTransition* transition = nullptr);
  int GetUniqueId() const override { return 0; }
  std::string ToString() const override;
};

}  // namespace MarlowFramework
