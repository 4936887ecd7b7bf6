#include "engine/core/objects/Life.h"

#include "engine/core/Log.h"
#include "engine/core/objects/ComponentBatch.h"
#include "engine/core/objects/Scene.h"
#include "engine/core/objects/StepLists.h"

namespace engine {
namespace {

RecycledList<SceneObject*> doomed;     // objects that were destroyed since the last FinishDestroying()
RecycledList<SceneObject*> graveyard;  // objects after their OnDestroyed(); FreeDestroyed() deletes them
SceneObject* leaving = nullptr;
// When a scene ends, its objects can create new objects, which must be destroyed in another round. This is the maximum
// number of rounds.
constexpr int MaxRounds = 100;

}  // namespace

void Life::UpdateStages(std::span<SceneObject* const> trees) {
  {
    ComponentBatch known;
    for (SceneObject* tree : trees) known.AddTree(*tree, [](const Component& c) { return c.HasWoken(); });
    known.Each([](Component& component) {
      const SceneObject& object = *component._object;
      if (!component.HasActiveObject()) {
        component._routines.StopAll();
        StepLists::Leave(component);
      }
      if (!object._scene || !object._activeInTree)
        Disable(component);
      else if (component._stage == Component::Stage::Active && component.HasActiveObject())
        StepLists::Join(component);  // restarts the frame steps of an object that was moved out of a destroyed tree
    });
  }
  ComponentBatch beginning;
  for (SceneObject* tree : trees)
    beginning.AddTree(*tree, [](const Component& c) {
      // Skip components that are waking, because Life::WakeAndEnable() enables them after all OnWake() calls.
      return c.HasActiveObject() && (c._stage == Component::Stage::Asleep || c._stage == Component::Stage::Inactive);
    });
  WakeAndEnable(beginning);
}

void Life::UpdateStages(SceneObject& tree) {
  SceneObject* trees[] = {&tree};
  UpdateStages(trees);
}

void Life::WakeIfActive(Component& component) {
  if (!component.HasActiveObject()) return;
  ComponentBatch batch;
  batch.Add(component);
  WakeAndEnable(batch);
}

void Life::WakeAndEnable(const ComponentBatch& batch) {
  using Stage = Component::Stage;
  batch.Each([](Component& component) {
    // Skip the component if an earlier OnWake() has deactivated its object. If an earlier OnWake() has called Destroy()
    // for the object, the component still wakes.
    const SceneObject& object = *component._object;
    if (component._stage != Stage::Asleep || !object._scene || !object._activeInTree || object._onDestroyedCalled)
      return;
    component._stage = Stage::Waking;
    component.Run(StepWake);
  });
  batch.Each([](Component& component) {
    if (component._stage == Stage::Waking) component._stage = Stage::Inactive;
    EnableOrDisable(component);
  });
}

void Life::EnableOrDisable(Component& component) {
  if (!component._enabled) return Disable(component);
  if (component._stage != Component::Stage::Inactive || !component.HasActiveObject()) return;
  component._stage = Component::Stage::Active;
  StepLists::Join(component);
  component.Run(StepEnabled);
}

void Life::Disable(Component& component) {
  if (component._stage != Component::Stage::Active) return;
  component._stage = Component::Stage::Inactive;
  StepLists::Leave(component);
  RunTeardownStep(component, StepDisabled);
}

void Life::RunTeardownStep(Component& component, Steps step) {
  SceneObject* outer = std::exchange(leaving, component._object);
  component.Run(step);
  leaving = outer;
}

bool Life::IsInTeardown(int id) {
  return leaving && (leaving->Id() == id ||
                     std::ranges::find(leaving->_components, id, &Component::Id) != leaving->_components.end());
}

void Life::MarkDestroyed(SceneObject& object) {
  object.MarkDestroyed();
  for (Component* component : object._components) component->MarkDestroyed();
}

void Life::BeginDestroying(SceneObject& tree) {
  MarkDestroyed(tree);
  tree.UpdateInheritedState(tree._scene);
  UpdateStages(tree);
  doomed.push_back(&tree);
}

void Life::FinishDestroying() {
  for (SceneObject* tree : std::exchange(doomed, {}))
    if (!tree->_onDestroyedCalled) End(*tree);
}

void Life::End(SceneObject& tree) {
  MarkDestroyed(tree);
  SceneObject* trees[] = {&tree};
  DisableAll(trees);
  DestroyAll(trees);
  tree.Detach();
}

void Life::End(Scene& scene) {
  for (int round = 0; !scene.roots.empty(); ++round) {
    if (round == MaxRounds) return Log::Error("{} cannot end: its last steps always make new objects", scene.name);
    DisableAll(std::vector(scene.roots));
    DestroyAll(std::exchange(scene.roots, {}));
  }
}

void Life::DisableAll(std::span<SceneObject* const> trees) {
  ComponentBatch all;
  for (SceneObject* tree : trees) all.AddTree(*tree, [](const Component& c) { return c.HasWoken(); });
  all.Each([](Component& component) {
    component._routines.StopAll();
    Disable(component);
  });
}

/// Calls OnDisabled() and OnDestroyed() for all components in these trees. Objects that an earlier OnDisabled() has
/// moved to another parent stay alive.
void Life::DestroyAll(std::span<SceneObject* const> trees) {
  ComponentBatch all;
  for (SceneObject* tree : trees) {
    tree->MarkOnDestroyedCalled();
    all.AddTree(*tree, [](const Component&) { return true; });
    graveyard.push_back(tree);
  }
  all.Each([](Component& component) {
    if (!component.IsDestroyed()) MarkDestroyed(*component._object);
    component._routines.StopAll();
    Disable(component);  // the OnDestroyed() of another component may have enabled it again
    if (std::exchange(component._stage, Component::Stage::Asleep) != Component::Stage::Asleep)
      RunTeardownStep(component, StepDestroyed);
  });
}

void Life::DeleteWithoutTeardown(SceneObject* tree) {
  if (!tree) return;
  tree->MarkOnDestroyedCalled();
  RemoveDestroyedFromLists();
  delete tree;
}

void Life::FreeDestroyed() {
  if (graveyard.empty()) return;
  RemoveDestroyedFromLists();
  for (SceneObject* tree : std::exchange(graveyard, {})) delete tree;
}

/// Removes destroyed objects and components from all lists. Must be called before their memory is freed.
void Life::RemoveDestroyedFromLists() {
  StepLists::RemoveDestroyed();
  std::erase_if(doomed, [](const SceneObject* tree) { return tree->_onDestroyedCalled; });
}

}  // namespace engine
