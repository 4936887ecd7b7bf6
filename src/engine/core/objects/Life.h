#pragma once
#include <span>

namespace engine {

class Component;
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
  /// A template that nobody holds any more.
  static void Drop(SceneObject* tree);

 private:
  static void Begin(const ComponentBatch& batch);
  static void Disable(Component& component);
  static void DisableAll(std::span<SceneObject* const> trees);
  static void Bury(std::span<SceneObject* const> trees);
  static void Unlist();
};

}  // namespace engine
