#pragma once
#include <vector>

#include "engine/core/Maths.h"

namespace engine {

/// Renders a shape as a distance field: a picture that contains each pixel's distance from the shape's edge. Reuses its
/// memory for the next shape.
class DistanceField {
 public:
  void Begin(int width, int height, int reach);
  /// Adds a straight side, in pixels from the lower left corner. Sides must follow one another around the outline, and
  /// around each hole.
  void AddSide(Vector2 from, Vector2 to);
  /// Returns the pixels, the lowest row first. 128 is the edge, 255 is `reach` pixels inside the shape, 0 is `reach`
  /// pixels outside.
  const Bytes& Finish();

 private:
  void UpdateDistances(Vector2 from, Vector2 to);
  void RecordWindingChanges(Vector2 from, Vector2 to);

  int _width = 0, _height = 0;
  float _maxDistance = 1;
  std::vector<float> _nearest;       // for each pixel: squared distance to the nearest edge of the outline
  std::vector<int> _windingChanges;  // change of the winding number from the pixel to the left
  Bytes _field;
};

}  // namespace engine
