#pragma once
#include <limits>
#include <optional>

#include "engine/core/objects/Component.h"
#include "engine/draw/Camera.h"

namespace engine {

/// A shape on an object that answers questions about places; nothing falls or bounces. It counts while it is on.
class Collider : public Component {
 public:
  /// The edge counts.
  virtual bool Contains(Vector2) const { return false; }
};

struct RayHit {
  Ref<Collider> collider;
  Vector2 point;
  float distance = 0;
};

// TODO: the colliders' shapes will answer; until they exist nothing is hit.

/// The first collider on these layers that the ray meets: from, direction, layers, length.
inline std::optional<RayHit> CastRay(Vector2, Vector2, LayerMask, float = std::numeric_limits<float>::infinity()) {
  return {};
}
/// The one in front under a point of the screen.
inline Ref<Collider> FrontCollider(const Camera&, Vector2, LayerMask) { return {}; }

}  // namespace engine
