#pragma once

/// Between the floor, where z is the depth of drawing, and the flat plane of the navigation mesh.
class PersonMoveHelper {
 public:
  static Vector3 TransPosition(Vector3 position);
  static Vector3 TransToNavPosition(Vector3 position);
  static Vector3 TransToNavDirection(Vector3 direction);
};
