#include "framework/states/FSMTransition.h"

namespace MarlowFramework {

FSMTransition::FSMTransition(int targetId) : mTargetState(targetId) {}

std::string FSMTransition::ToString() const { return "FSMTransition"; }

InvalidTransition* InvalidTransition::GetInvalidTransitionInstance() {
  static InvalidTransition invalid;
  return &invalid;
}

bool InvalidTransition::IsValidTransition(const IFSMTransition* transition) {
  return transition && transition != GetInvalidTransitionInstance();
}

std::string InvalidTransition::ToString() const { return "Invalid transition"; }

}  // namespace MarlowFramework
