#pragma once
#include "engine/core/objects/Component.h"

namespace engine {

/// Lists of the components that get frame steps such as OnFrame(). A list only contains components that override its
/// step. They are sorted by the FrameOrder of their classes, then by age.
struct StepLists {
  /// The component gets frame steps from the next call of StartNewComponents() on.
  static void Join(Component& component);
  static void Leave(Component& component);
  /// Calls OnFirstFrame() on all new components. From then on they get the other frame steps. OnFirstFrame() can create
  /// more components; these get their OnFirstFrame() in the same call.
  static void StartNewComponents();
  static void Run(Steps step);
  /// Removes destroyed components. Must be called before their memory is freed.
  static void RemoveDestroyed();
};

}  // namespace engine
