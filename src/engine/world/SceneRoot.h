#pragma once
#include "engine/core/objects/SceneObject.h"

namespace engine {

/// The parent of a camera that can be dragged. ReferencePixelsPerPixel() converts a movement in screen pixels to the
/// same movement on a screen that is ReferenceWidth pixels wide.
class SceneRoot : public Component {
 public:
  float ReferencePixelsPerPixel() const;

  int ReferenceWidth = 1920;
};

/// Returns how far the content must move to cover the area again. Content that is too small is centred.
Vector2 CoverOffset(const Rect& content, const Rect& area);
/// Returns the world bounds of all visible sprites below the object. Without sprites, this is the object's position.
Bounds BoundsOfPictures(const SceneObject& root);

}  // namespace engine
