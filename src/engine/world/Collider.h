#pragma once
#include <limits>
#include <optional>
#include <span>

#include "engine/core/objects/Component.h"
#include "engine/draw/Camera.h"

namespace engine {

/// A flat shape on an object that answers questions about places; nothing falls or bounces. It stands where its object
/// stands at the moment of the question. Casts find it while it is on.
class Collider : public Component {
 public:
  Vector2 Offset() const { return _offset; }
  void SetOffset(Vector2 offset) { _offset = offset; }
  /// A point of the world. The edge counts, and a path inside another is a hole.
  bool Contains(Vector2 point) const;
  /// How far it is along the ray to the first edge; 0 from inside. The direction has length 1.
  std::optional<float> DistanceAlong(Vector2 from, Vector2 direction) const;
  /// The box around it in the world.
  Rect WorldArea() const;

 protected:
  void OnEnabled() override;
  void OnDisabled() override;
  /// Closed paths around the offset.
  virtual std::span<const std::vector<Vector2>> Outline() const = 0;

 private:
  /// Calls step(from, to) for every edge, in the world.
  template <class F>
  void EachEdge(F step) const;

  AUTHORED Vector2 _offset;
};

struct RayHit {
  Ref<Collider> collider;
  Vector2 point;
  float distance = 0;
};

/// The first collider on these layers that the ray meets.
std::optional<RayHit> CastRay(Vector2 from, Vector2 direction, LayerMask layers,
                              float length = std::numeric_limits<float>::infinity());
/// The one nearest to the camera under a point of the screen; of equally near ones the later in the tree.
Ref<Collider> FrontCollider(const Camera& camera, Vector2 screen, LayerMask layers);

}  // namespace engine
