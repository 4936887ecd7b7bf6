#include "framework/states/FSMState.h"

#include "engine/core/Log.h"
#include "framework/states/FSMTransition.h"

namespace MarlowFramework {

std::string FSMState::ToString() const { return "FSMState"; }

void FSMState::AddTransition(const IFSMTransition* transition, IFSMState* targetState) {
  if (!InvalidTransition::IsValidTransition(transition) || !InvalidState::IsValidState(targetState)) return;
  m_map.Add(transition->GetUniqueId(), targetState);  // Add() keeps an existing entry
}

void FSMState::DeleteTransition(const IFSMTransition* transition) {
  if (!InvalidTransition::IsValidTransition(transition)) {
    Log::Error("Transition is invalid");
    return;
  }
  if (!m_map.Remove(transition->GetUniqueId())) Log::Error("The transition id does not exist!");
}

IFSMState* FSMState::GetNextState(const IFSMTransition* transition) {
  if (!InvalidTransition::IsValidTransition(transition)) {
    Log::Warning("Input transition is invalid!");
    return InvalidState::GetInvalidState();
  }
  return m_map.Get(transition->GetUniqueId(), InvalidState::GetInvalidState());
}

void FSMState::DoBeforeEntering(IFSMHost*) {}
void FSMState::DoBeforeLeaving(IFSMHost*) {}
void FSMState::Reason(IFSMHost*) {}
void FSMState::Act(IFSMHost*) {}

InvalidState* InvalidState::GetInvalidState() {
  static InvalidState invalid;
  return &invalid;
}

bool InvalidState::IsValidState(const IFSMState* state) { return state && state != GetInvalidState(); }

std::string InvalidState::ToString() const { return "Invalid state"; }

}  // namespace MarlowFramework
