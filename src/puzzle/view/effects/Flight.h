#pragma once
#include "engine/motion/tweens/Tweens.h"

/// Carries an object through the points of a way, in one tween that its pool can stop.
struct Flight {
  /// At which share of the time the point of that index is passed.
  static float GetFlyProgress(const Curve& curve, int index, int count);

  Tween Start(Ref<Transform> host, const Curve& progress, float seconds) const;

  std::vector<Vector3> Way;
  Space In = Space::World;
  float Depth = 0;               // gained on the way, for its shadow
  std::optional<float> Heading;  // where its picture points, in degrees; with one it turns along the way
};
