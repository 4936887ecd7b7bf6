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
  Vector2 told;  // how far its object has heard of its way
  float heldFor = 0;
  bool dragging = false, longPressed = false;

  /// It rests for longer than in a pinch, or holds the phone: another finger pans.
  bool IsPalm() const;
};

enum class PinchPhase : uint8_t { Started = 1, Updated, Ended };

struct Pinch {
  PinchPhase phase = PinchPhase::Started;
  float delta = 0;  // by how many pixels the fingers have moved apart since the last notice
};

}  // namespace engine
