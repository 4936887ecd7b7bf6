#pragma once
#include <limits>
#include <optional>
#include <span>

#include "engine/core/objects/Component.h"
#include "engine/draw/Camera.h"

namespace engine {

/// A flat shape for hit tests and ray casts, without physics. It always uses the current position of its object.
/// CastRay() and FrontCollider() only find enabled colliders.
class Collider : public Component {
 public:
  Vector2 Offset() const { return _offset; }
  void SetOffset(Vector2 offset) { _offset = offset; }
  /// True if a point in the world is inside the shape or on its edge. A path inside another path is a hole.
  bool Contains(Vector2 point) const;
  /// Returns the distance along the ray to the first edge, 0 if the ray starts inside, or nullopt if it misses. The
  /// direction must have length 1.
  std::optional<float> DistanceAlong(Vector2 from, Vector2 direction) const;
  /// Returns the bounding box in world coordinates.
  Rect WorldArea() const;

 protected:
  void OnEnabled() override;
  void OnDisabled() override;
  /// Returns the closed paths that are the edges of the shape. Their points are relative to Offset().
  virtual std::span<const std::vector<Vector2>> Outline() const = 0;

 private:
  /// Calls step(from, to) for each edge, in world coordinates.
  template <class F>
  void EachEdge(F step) const;

  AUTHORED Vector2 _offset;
};

struct RayHit {
  Ref<Collider> collider;
  Vector2 point;
  float distance = 0;
};

/// Returns the first collider on these layers that the ray hits.
std::optional<RayHit> CastRay(Vector2 from, Vector2 direction, LayerMask layers,
                              float length = std::numeric_limits<float>::infinity());
/// Returns the collider at this point of the screen that is nearest to the camera. If several are equally near, returns
/// the last one in the scene tree.
Ref<Collider> FrontCollider(const Camera& camera, Vector2 screen, LayerMask layers);

}  // namespace engine
