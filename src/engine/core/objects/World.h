#pragma once
#include "engine/core/objects/Component.h"

namespace engine {

/// The parts of a frame that deal with scenes and components. Application calls them in the order of the frame's
/// phases. If a component throws, the other components are still called.
struct World {
  /// Calls OnDisabled() and OnDestroyed() on destroyed objects, and frees their memory.
  static void FreeDestroyedObjects();
  /// Changes the scene if that was requested. Returns true if a new scene has woken.
  static bool ChangeSceneIfRequested();
  static void FirstFrameSteps();  // calls OnFirstFrame() on new components
  /// Calls OnFixedStep() once on all components. The application repeats this if several steps are due.
  static void FixedSteps();
  static void FrameSteps();
  static void LateSteps();
  static void DrawGui();

  // Pause(), Focus() and Quit() notify all components that have woken, even if they are disabled or inactive now.
  static void Pause(bool paused);
  static void Focus(bool focused);
  /// Tells all components that the program is about to quit. Doesn't quit it.
  static void Quit();
  /// Destroys all objects, including those that are kept when the scene changes.
  static void Clear();

 private:
  static void Notify(Steps step, bool flag = false);
};

}  // namespace engine
