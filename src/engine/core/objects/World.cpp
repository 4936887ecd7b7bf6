#include "engine/core/objects/World.h"

#include "engine/core/objects/ComponentBatch.h"
#include "engine/core/objects/Life.h"
#include "engine/core/objects/Scene.h"
#include "engine/core/objects/StepLists.h"

namespace engine {

void World::FreeDestroyedObjects() {
  Life::FinishDestroying();
  Life::FreeDestroyed();
}

bool World::ChangeSceneIfRequested() { return SceneChange::RunIfReady(); }

void World::FirstFrameSteps() { StepLists::StartNewComponents(); }
void World::FixedSteps() { StepLists::Run(StepFixed); }
void World::FrameSteps() { StepLists::Run(StepFrame); }
void World::LateSteps() { StepLists::Run(StepLateFrame); }
void World::DrawGui() { StepLists::Run(StepGui); }

void World::Notify(Steps step, bool flag) {
  ComponentBatch listening;
  for (const Scene* scene : {&Scene::Kept(), &Scene::Active()})
    for (const SceneObject* root : scene->roots)
      listening.AddTree(*root, [step](const Component& component) {
        return component.HasWoken() && component._class->StepMask() & step;
      });
  listening.Sort();
  listening.Each([=](Component& component) {
    if (!component._object->_onDestroyedCalled) component.Run(step, flag);
  });
}

void World::Pause(bool paused) { Notify(StepPause, paused); }
void World::Focus(bool focused) { Notify(StepFocus, focused); }
void World::Quit() { Notify(StepQuit); }

void World::Clear() {
  SceneChange::Cancel();
  Life::End(Scene::Active());
  Life::End(Scene::Kept());
  Life::FinishDestroying();
  Life::FreeDestroyed();
}

}  // namespace engine
