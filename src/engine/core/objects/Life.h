#pragma once
#include <span>

#include "engine/core/objects/Component.h"

namespace engine {

class ComponentBatch;
class SceneObject;
struct Scene;

/// Takes components from their first step to their last.
class Life {
 public:
  /// After trees were made, moved or switched: ends, wakes and begins what their objects now ask for, as one batch.
  static void Settle(std::span<SceneObject* const> trees);
  static void Settle(SceneObject& tree);
  /// A component that has just been added.
  static void Wake(Component& component);
  /// A component that has been switched on or off.
  static void Switch(Component& component);

  /// References to the object turn to none and nothing new runs in its tree; the rest follows in EndDoomed.
  static void Doom(SceneObject& tree);
  static void EndDoomed();
  /// The last steps, now. Memory stays until Free: callers may stand inside.
  static void End(SceneObject& tree);
  static void End(Scene& scene);
  static void Free();
  static void Forget(SceneObject& object);
  /// Whether the thing with this Id belongs to the object one of whose last steps is running: scripts may still use it.
  static bool IsLeaving(int id);
  /// A template that nobody holds any more.
  static void Drop(SceneObject* tree);

 private:
  static void Begin(const ComponentBatch& batch);
  static void Disable(Component& component);
  static void RunLastStep(Component& component, Steps step);
  static void DisableAll(std::span<SceneObject* const> trees);
  static void Bury(std::span<SceneObject* const> trees);
  static void Unlist();
};

}  // namespace engine
