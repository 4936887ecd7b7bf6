#include "framework/states/FSMSystem.h"

namespace MarlowFramework {

void FSMSystem::AddState(FSMState* s) {
  int id = s->GetUniqueId();
  if (mStates.empty()) {
    mCurrentState = s;
    mCurrentStateID = id;
  } else if (std::any_of(mStates.begin(), mStates.end(), [id](auto* state) { return state->GetUniqueId() == id; })) {
    return;
  }
  mStates.push_back(s);
}

void FSMSystem::DeleteState(int id) {
  if (id == 0) return;
  auto found = std::find_if(mStates.begin(), mStates.end(), [id](auto* state) { return state->GetUniqueId() == id; });
  if (found != mStates.end()) mStates.erase(found);
}

bool FSMSystem::PerformTransition(const IFSMTransition* transition, IFSMHost* host) {
  if (!mCurrentState || transition->GetUniqueId() == 0) return false;
  int id = Link(mCurrentState->GetNextState(transition))->GetUniqueId();
  if (id == 0) return false;

  mCurrentStateID = id;
  auto found = std::find_if(mStates.begin(), mStates.end(), [id](auto* state) { return state->GetUniqueId() == id; });
  if (found == mStates.end()) return false;
  FSMState* next = *found;  // a copy, because DoBeforeLeaving() may change mStates
  mCurrentState->DoBeforeLeaving(host);
  mCurrentState = next;
  mCurrentState->DoBeforeEntering(host);
  return true;
}

std::string FSMSystem::ToString() const { return "FSMSystem"; }

}  // namespace MarlowFramework
