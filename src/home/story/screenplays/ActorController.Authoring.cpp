#include "home/story/screenplays/ActorController.h"
#include "engine/motion/machines/ActionMachine.h"
#include "home/story/actions/AnimationActions.h"
#include "home/story/actions/FacilityActions.h"
#include "home/story/actions/LookActions.h"
#include "home/story/actions/WalkActions.h"

namespace {

/// Returns the actions of all state machines. Contains null for each action that could not be loaded.
std::vector<Action*> ActionsOf(const std::vector<Ref<ActionMachine>>& machines) {
  std::vector<Action*> actions;
  for (Ref<ActionMachine> machine : machines)
    for (const ActionState& state : machine->States)
      for (const Shared<Action>& action : state.Actions) actions.push_back(action.get());
  return actions;
}

template <class T>
void Gather(const std::vector<Action*>& actions, std::vector<std::string> T::* field, std::vector<std::string>& into) {
  for (Action* action : actions)
    if (auto* found = dynamic_cast<T*>(action)) into.insert(into.end(), (found->*field).begin(), (found->*field).end());
}

bool NamesAnActor(Action* action) {
  return dynamic_cast<ActorSetPosition*>(action) || dynamic_cast<ActorPlayAnimation*>(action) ||
         dynamic_cast<ActorLookAtDegree*>(action) || dynamic_cast<ActorPassLinkObject*>(action);
}

}  // namespace

void ActorController::RestartFsm() {
  const auto onComplete = _onComplete;
  if (Application::InEditor()) _isRestarting = true;
  EndFsm(true);
  StartFsm(onComplete);
  _isRestarting = false;
}

bool ActorController::IsRestarting() const { return _isRestarting; }

void ActorController::SetIsRestarting(bool isRestarting) { _isRestarting = isRestarting; }

bool ActorController::IsPersonContain(const std::string& personId) const {
  return std::ranges::any_of(ActorFsmList, [&](Ref<ActionMachine> machine) { return machine->Name == personId; });
}

void ActorController::RemovePerson(const std::string& personId) {
  auto found =
      std::ranges::find_if(ActorFsmList, [&](Ref<ActionMachine> machine) { return machine->Name == personId; });
  if (found == ActorFsmList.end()) return;
  const Ref<ActionMachine> machine = *found;
  ActorFsmList.erase(found);
  machine->Stop();
  machine->SetEnabled(false);  // only disabled, because a component can't be destroyed without its object
}

void ActorController::SaveScreenplay() {
  if (!PrefabName.empty()) Object()->SetName(PrefabName);
}

void ActorController::FillActorName(std::vector<std::string>& names, const std::string& defaultName) const {
  auto add = [&](const std::string& name) {
    if (!name.empty() && !std::ranges::count(names, name)) names.push_back(name);
  };
  for (Action* action : ActionsOf(ActorFsmList)) {
    if (!NamesAnActor(action)) continue;
    const std::string& personId = static_cast<ActorAction*>(action)->PersonId;
    add(personId.empty() ? defaultName : personId);
    if (auto* pass = dynamic_cast<ActorPassLinkObject*>(action)) add(pass->PersonId2);
  }
}

void ActorController::FillMoveTarget(std::vector<std::string>& targets) const {
  Gather(ActionsOf(ActorFsmList), &ActorSetPosition::TargetPosStrArray, targets);
}

void ActorController::FillFacility(std::vector<std::string>& facilities) const {
  Gather(ActionsOf(ActorFsmList), &RepairSelect::TargetFacilityArray, facilities);
}

bool ActorController::IsInitialized() const { return !std::ranges::count(ActionsOf(ActorFsmList), nullptr); }
