#include "engine/world/Collider.h"

namespace engine {
namespace {

constexpr float EdgeTolerance = 1e-5f;

std::vector<Collider*> colliders;  // all enabled colliders

float Cross(Vector2 a, Vector2 b) { return a.x * b.y - a.y * b.x; }

bool IsOnEdge(Vector2 point, Vector2 from, Vector2 to) {
  Vector2 edge = to - from;
  float squared = Vector2::Dot(edge, edge);
  float share = squared > 0 ? Vector2::Dot(point - from, edge) / squared : 0;
  return Vector2::Distance(point, Vector2::Lerp(from, to, std::clamp(share, 0.0f, 1.0f))) <= EdgeTolerance;
}

bool IsOnLayers(const Collider& collider, LayerMask layers) {
  Ref<SceneObject> object = collider.Object();  // null if it was destroyed
  return object && layers >> object->Layer() & 1;
}

std::vector<int> TreePath(const Collider& collider) {
  std::vector<int> place;
  for (Ref<SceneObject> object = collider.Object(); object; object = object->Parent())
    place.insert(place.begin(), object->Index());
  return place;
}

bool IsInFrontOf(const Collider& a, const Collider& b) {
  float depth = a.GetTransform()->Position().z, other = b.GetTransform()->Position().z;
  return depth != other ? depth < other : TreePath(a) > TreePath(b);
}

}  // namespace

template <class F>
void Collider::EachEdge(F step) const {
  const Matrix& toWorld = GetTransform()->ToWorld();
  for (const std::vector<Vector2>& path : Outline()) {
    if (path.empty()) continue;
    Vector2 from = toWorld.Point(path.back() + _offset);
    for (Vector2 corner : path) {
      Vector2 to = toWorld.Point(corner + _offset);
      step(std::exchange(from, to), to);
    }
  }
}

bool Collider::Contains(Vector2 point) const {
  bool inside = false, touches = false;
  EachEdge([&](Vector2 from, Vector2 to) {
    touches = touches || IsOnEdge(point, from, to);
    if ((from.y > point.y) == (to.y > point.y)) return;
    if (point.x < from.x + (point.y - from.y) / (to.y - from.y) * (to.x - from.x)) inside = !inside;
  });
  return inside || touches;
}

std::optional<float> Collider::DistanceAlong(Vector2 from, Vector2 direction) const {
  if (Contains(from)) return 0.0f;
  std::optional<float> nearest;
  EachEdge([&](Vector2 a, Vector2 b) {
    float slant = Cross(direction, b - a);
    if (slant == 0) return;
    float distance = Cross(a - from, b - a) / slant, share = Cross(a - from, direction) / slant;
    if (distance >= 0 && share >= 0 && share <= 1 && (!nearest || distance < *nearest)) nearest = distance;
  });
  return nearest;
}

Rect Collider::WorldArea() const {
  std::optional<Vector2> low, high;
  EachEdge([&](Vector2, Vector2 corner) {
    low = low ? Vector2(std::min(low->x, corner.x), std::min(low->y, corner.y)) : corner;
    high = high ? Vector2(std::max(high->x, corner.x), std::max(high->y, corner.y)) : corner;
  });
  return low ? Rect{low->x, low->y, high->x - low->x, high->y - low->y} : Rect();
}

void Collider::OnEnabled() { colliders.push_back(this); }
void Collider::OnDisabled() { std::erase(colliders, this); }

std::optional<RayHit> CastRay(Vector2 from, Vector2 direction, LayerMask layers, float length) {
  direction = direction.Normalized();
  std::optional<RayHit> first;
  for (Collider* collider : colliders) {
    if (!IsOnLayers(*collider, layers)) continue;
    std::optional<float> distance = collider->DistanceAlong(from, direction);
    if (distance && *distance <= length && (!first || *distance < first->distance))
      first = RayHit{collider, from + direction * *distance, *distance};
  }
  return first;
}

Ref<Collider> FrontCollider(const Camera& camera, Vector2 screen, LayerMask layers) {
  Vector2 point = camera.ScreenToWorld(screen);
  Collider* front = nullptr;
  for (Collider* collider : colliders)
    if (IsOnLayers(*collider, layers) && collider->Contains(point) && (!front || IsInFrontOf(*collider, *front)))
      front = collider;
  return front;
}

}  // namespace engine
