#pragma once

/// Converts between floor positions, where z is the drawing depth, and positions on the navigation mesh, which is flat.
class PersonMoveHelper {
 public:
  /// Sets z to the drawing depth at this point of the floor.
  static Vector3 TransPosition(Vector3 position);
  /// Only sets z to that of the navigation mesh. The result may be outside the mesh.
  static Vector3 TransToNavPosition(Vector3 position);
  static Vector3 TransToNavDirection(Vector3 direction);
};
