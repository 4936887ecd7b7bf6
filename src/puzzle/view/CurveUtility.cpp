#include "puzzle/view/CurveUtility.h"

#include <numbers>

#include "engine/motion/tweens/Tweens.h"

float CurveUtility::GetDistance(float x1, float y1, float x2, float y2) { return std::hypot(x2 - x1, y2 - y1); }

Vector3 CurveUtility::GetBezierPoint(std::span<const Vector3> controlPoints, float share) {
  int degree = static_cast<int>(controlPoints.size()) - 1;
  Vector3 sum;
  float ways = 1;
  for (int i = 0; i <= degree; ++i) {
    sum += controlPoints[i] * (ways * std::pow(share, float(i)) * std::pow(1 - share, float(degree - i)));
    ways = ways * (degree - i) / (i + 1);
  }
  return sum;
}

std::vector<Vector3> CurveUtility::GetBezierPoints(const std::vector<Vector3>& controlPoints, int count,
                                                   std::vector<Vector3> room) {
  room.resize(std::max(count, 2));
  for (size_t i = 0; i < room.size(); ++i) room[i] = GetBezierPoint(controlPoints, i / (room.size() - 1.f));
  return room;
}

std::vector<Vector3> CurveUtility::GetPointsInCurve(const std::vector<Vector3>& points, const Curve& distance,
                                                    int count, std::vector<Vector3> room) {
  if (points.empty()) return {};
  auto lengthUpTo = [&](size_t end) { return Vector2::Distance(Vector2(points[end - 1]), Vector2(points[end])); };
  float total = 0, walked = 0;
  for (size_t end = 1; end < points.size(); ++end) total += lengthUpTo(end);

  room.resize(std::max(count, 2));
  size_t at = 0;
  for (size_t i = 0; i < room.size(); ++i) {
    float wanted = total * distance.At(i / (room.size() - 1.f));
    while (walked < wanted && at + 1 < points.size()) walked += lengthUpTo(++at);
    room[i] = points[at];
    if (at > 0 && lengthUpTo(at) > 0) room[i] += (points[at - 1] - points[at]) * ((walked - wanted) / lengthUpTo(at));
  }
  return room;
}

void CurveUtility::DoParabolaMove(Ref<Transform> transform, Vector3 source, Vector3 destination, float angle,
                                  float duration, Callback<void()> callback) {
  Vector2 way(destination - source);
  float bend = (angle == 90 ? 45 : angle) * std::numbers::pi_v<float> / 180;
  float heading = bend + std::atan2(way.y, way.x);
  Vector3 control = source + Vector3(std::cos(heading), std::sin(heading), 0) * (way.Length() / 2 / std::cos(bend));
  tweens::FollowPath(transform->Object(), GetBezierPoints({source, control, destination}, 10), duration)
      .Eased(EaseKind::SineInOut)
      .WhenComplete(std::move(callback));
}
