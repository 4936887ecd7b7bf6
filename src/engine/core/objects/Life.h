#pragma once
#include <span>

#include "engine/core/objects/Component.h"

namespace engine {

class ComponentBatch;
class SceneObject;
struct Scene;

/// Manages the life of components: calls OnWake(), OnEnabled(), OnDisabled() and OnDestroyed() at the right times.
class Life {
 public:
  /// Must be called after objects were created, activated or deactivated, or got a new parent. Calls OnDisabled(),
  /// OnWake() and OnEnabled() on the components that are affected.
  static void UpdateStages(std::span<SceneObject* const> trees);
  static void UpdateStages(SceneObject& tree);
  /// Calls OnWake() and OnEnabled() on a new component if its object is active. Must be called after a component was
  /// added.
  static void WakeIfActive(Component& component);
  /// Calls OnEnabled() or OnDisabled() if necessary. Must be called after a component was enabled or disabled.
  static void EnableOrDisable(Component& component);

  /// Starts to destroy an object: all references to it become null, and its routines and frame steps stop, including
  /// those of its children. FinishDestroying() later calls OnDisabled() and OnDestroyed().
  static void BeginDestroying(SceneObject& tree);
  static void FinishDestroying();
  /// Destroys an object immediately: calls OnDisabled() and OnDestroyed(). The memory is only freed in FreeDestroyed(),
  /// because the caller may be a function of the same object.
  static void End(SceneObject& tree);
  static void End(Scene& scene);
  static void FreeDestroyed();
  static void MarkDestroyed(SceneObject& object);
  /// Returns true if `id` belongs to the object whose OnDisabled() or OnDestroyed() is running, or to one of its
  /// components. Scripts can still use these, although references to them are null.
  static bool IsInTeardown(int id);
  /// Deletes an object that was never in a scene, such as a template that is no longer used.
  static void DeleteWithoutTeardown(SceneObject* tree);

 private:
  static void WakeAndEnable(const ComponentBatch& batch);
  static void Disable(Component& component);
  static void RunTeardownStep(Component& component, Steps step);
  static void DisableAll(std::span<SceneObject* const> trees);
  static void DestroyAll(std::span<SceneObject* const> trees);
  static void RemoveDestroyedFromLists();
};

}  // namespace engine
