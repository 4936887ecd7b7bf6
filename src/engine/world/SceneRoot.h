#pragma once
#include "engine/core/objects/SceneObject.h"

namespace engine {

/// Stands above a camera that is dragged, and turns pixels of the screen into those of the picture.
class SceneRoot : public Component {
 public:
  float PixelFactor() const;

  int ReferenceWidth = 1920;
};

/// By how much the content must move so that it covers the area again. Content that is too small is centred.
Vector2 CoverOffset(const Rect& content, const Rect& area);
/// In the world, around all sprites that are shown below the object; without any a point at the object's place.
Bounds BoundsOfPictures(const SceneObject& root);

}  // namespace engine
