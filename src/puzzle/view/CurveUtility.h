#pragma once
#include "engine/motion/Curve.h"

/// The ways along which pieces and effects fly.
class CurveUtility {
 public:
  static float GetDistance(float x1, float y1, float x2, float y2);
  /// Of any degree; the share goes from 0 to 1.
  static Vector3 GetBezierPoint(std::span<const Vector3> controlPoints, float share);
  /// At even shares, from the first control point to the last; two at least. The memory of a list that is done with can
  /// be handed in.
  static std::vector<Vector3> GetBezierPoints(const std::vector<Vector3>& controlPoints, int count,
                                              std::vector<Vector3> room = {});
  /// Places on the line through the points: the curve says at which share of its length each lies. Depth is no length.
  static std::vector<Vector3> GetPointsInCurve(const std::vector<Vector3>& points, const Curve& distance, int count,
                                               std::vector<Vector3> room = {});
  /// Leaves the straight way by that many degrees.
  static void DoParabolaMove(Ref<Transform> transform, Vector3 source, Vector3 destination, float angle, float duration,
                             Callback<void()> callback = {});
};
