#pragma once
#include "framework/states/FSM.h"

namespace MarlowFramework {

/// Named by the state it leads to, so one object a state serves all moves there.
class FSMTransition : public IFSMTransition {
 public:
  explicit FSMTransition(int targetId);
  int GetUniqueId() const override { return mTargetState; }
  std::string ToString() const override;

 private:
  int mTargetState;
};

/// The one object that stands for "no transition".
class InvalidTransition : public IFSMTransition {
 public:
  static InvalidTransition* GetInvalidTransitionInstance();
  static bool IsValidTransition(const IFSMTransition* transition = nullptr);
  int GetUniqueId() const override { return 0; }
  std::string ToString() const override;
};

}  // namespace MarlowFramework
