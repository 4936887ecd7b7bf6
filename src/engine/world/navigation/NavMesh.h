#pragma once
#include <memory>
#include <optional>
#include <vector>

#include "engine/core/Maths.h"

class dtNavMesh;
class dtNavMeshQuery;

namespace engine::navigation {

using Polygon = std::vector<Vector2>;

/// What a mesh is made from, in the world.
struct Ground {
  std::vector<Polygon> floors, blockers;
  bool operator==(const Ground&) const = default;
};

/// Where the middle of an agent of one size can be on one surface. It is made on any thread, and asked on one.
class NavMesh {
 public:
  struct Spot {
    Vector2 point;
    int polygon = 0;
    int island = 0;  // there is a way between any two spots of one island
  };

  NavMesh(const Ground& ground, float radius, float cellSize);
  ~NavMesh();

  /// Whether it can have a spot so near. Far cheaper than to look for the nearest.
  bool MayReach(Vector2 point, float distance) const;
  /// None when the mesh is empty.
  std::optional<Spot> Nearest(Vector2 point, std::optional<int> island = {}) const;
  /// The corners of the way between two spots of one island, with both its ends. They hold until the next call.
  const std::vector<Vector2>& Way(const Spot& from, const Spot& to) const;

 private:
  std::unique_ptr<dtNavMesh> _mesh;
  std::unique_ptr<dtNavMeshQuery> _query;
  Vector2 _low, _high;        // it lies between them
  std::vector<int> _islands;  // of each polygon
  struct Room;
  std::unique_ptr<Room> _room;  // for the longest way there can be
};

}  // namespace engine::navigation
