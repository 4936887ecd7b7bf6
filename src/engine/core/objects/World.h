#pragma once
#include "engine/core/objects/Component.h"

namespace engine {

/// What a frame does with scenes and their components; Application calls these, in its order of phases. Each step has
/// its own border.
struct World {
  static void EndDestroyed();  // the last steps of what was destroyed since the last time, then its memory
  static bool ChangeScene();   // when one is due; true when a new scene has woken
  static void FirstFrames();   // until none is due
  static void FixedSteps();
  static void FrameSteps();
  static void LateSteps();
  static void DrawGui();

  // Notices reach everything that has woken, whatever its flags.
  static void Pause(bool paused);
  static void Focus(bool focused);
  static void Quit();
  /// Disables and destroys everything, kept objects too.
  static void Clear();

 private:
  static void Notice(Steps step, bool flag = false);
};

}  // namespace engine
