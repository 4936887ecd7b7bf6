#pragma once
#include "engine/motion/tweens/Tweens.h"

/// Moves an object along the points of `Way`. Uses a single tween, so that the pool can stop it when it takes the
/// object back.
struct Flight {
  /// Returns when the object passes the point `index` of `count`, as a share of the flight's duration (0 to 1).
  static float GetFlyProgress(const Curve& curve, int index, int count);

  Tween Start(Ref<Transform> host, const Curve& progress, float seconds) const;

  std::vector<Vector3> Way;
  Space In = Space::World;
  /// Largest z offset during the flight. It moves the object's shadow away from the object.
  float Depth = 0;
  /// Direction in which the picture points, in degrees. If set, the object turns to the direction in which it flies.
  std::optional<float> Heading;
};
