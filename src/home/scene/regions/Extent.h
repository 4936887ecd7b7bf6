#pragma once

/// A rectangle given by four offsets from a point.
struct Extent {
  /// Returns the centres of the left, top, right and bottom edge.
  std::array<Vector3, 4> EdgePoints() const {
    float x = (left + right) / 2, y = (up + down) / 2;
    return {at + Vector3(left, y), at + Vector3(x, up), at + Vector3(right, y), at + Vector3(x, down)};
  }
  Rect Area() const { return {at.x + left, at.y + down, right - left, up - down}; }

  Vector3 at;
  float left = 0;
  float right = 0;
  float up = 0;
  float down = 0;
};
