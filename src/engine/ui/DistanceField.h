#pragma once
#include <vector>

#include "engine/core/Maths.h"

namespace engine {

/// Draws a shape as a picture that tells for each pixel how far away the shape's edge is. Keeps its rooms for the next
/// shape.
class DistanceField {
 public:
  void Begin(int width, int height, int reach);
  /// Sides that follow one another around the shape and around its holes, in pixels from the lower left corner.
  void AddSide(Vector2 from, Vector2 to);
  /// The lowest row first: 128 on the edge, 255 a whole reach within the shape, less outside of it.
  const Bytes& Finish();

 private:
  void Approach(Vector2 from, Vector2 to);
  void Turn(Vector2 from, Vector2 to);

  int _width = 0, _height = 0;
  float _reach = 1;
  std::vector<float> _nearest;  // the square of the way to the nearest side
  std::vector<int> _turns;      // how the sides go around all that lies to the right
  Bytes _field;
};

}  // namespace engine
