#pragma once
#include "engine/motion/Curve.h"

/// Curves for the flight paths of pieces and effects.
class CurveUtility {
 public:
  static float GetDistance(float x1, float y1, float x2, float y2);
  /// Returns the point at `share` (0 to 1) of a Bézier curve of any degree.
  static Vector3 GetBezierPoint(std::span<const Vector3> controlPoints, float share);
  /// Returns `count` points (at least 2) of the Bézier curve, at equal steps of its parameter. To reuse the memory of a
  /// list, pass it as `room`.
  static std::vector<Vector3> GetBezierPoints(const std::vector<Vector3>& controlPoints, int count,
                                              std::vector<Vector3> room = {});
  /// Returns `count` points (at least 2) on the polyline through `points`. The curve `distance` sets their spacing: it
  /// maps the place of a point in the result (0: first, 1: last) to its place on the polyline (0: start, 1: end).
  /// Lengths are measured without z. To reuse the memory of a list, pass it as `room`.
  static std::vector<Vector3> GetPointsInCurve(const std::vector<Vector3>& points, const Curve& distance, int count,
                                               std::vector<Vector3> room = {});
  /// Moves an object along an arc. `angle`: degrees between the start of the arc and the straight line to
  /// `destination`; 90 is treated as 45.
  static void DoParabolaMove(Ref<Transform> transform, Vector3 source, Vector3 destination, float angle, float duration,
                             Callback<void()> callback = {});
};
