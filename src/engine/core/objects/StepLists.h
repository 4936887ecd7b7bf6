#pragma once
#include "engine/core/objects/Component.h"

namespace engine {

/// Who takes part in the steps of a frame: only components that override one, in the order of their classes, then in
/// that of making.
struct StepLists {
  /// Takes part from the next first-frame phase on.
  static void Join(Component& component);
  static void Leave(Component& component);
  /// Runs the first-frame steps until none is due; from then on the other steps follow.
  static void Begin();
  static void Run(Steps step);
  /// Forgets who has ended, before its memory goes.
  static void Purge();
};

}  // namespace engine
