#pragma once
#include <cstdint>

#include "engine/core/objects/SceneObject.h"

namespace engine {

/// When the end of a press is a click.
enum class ClickMode : uint8_t { None, Always, ByDistance };

/// A finger on the home scene.
struct FingerTouch {
  int finger = 0;
  Vector2 position, pressedAt;  // in pixels
  Ref<SceneObject> pressed;
  ClickMode click = ClickMode::ByDistance;
};

}  // namespace engine
