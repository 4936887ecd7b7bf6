#pragma once
#include <memory>
#include <optional>
#include <vector>

#include "engine/core/Maths.h"

class dtNavMesh;
class dtNavMeshQuery;

namespace engine::navigation {

using Polygon = std::vector<Vector2>;

/// The shapes that a mesh is built from, in world coordinates.
struct Ground {
  std::vector<Polygon> floors, blockers;
  bool operator==(const Ground&) const = default;
};

/// The area of a surface in which the centre of an agent (a walking character) can be. Each agent size needs its own
/// mesh. A mesh can be created on any thread, but must then only be used on one thread.
class NavMesh {
 public:
  struct MeshPoint {
    Vector2 point;
    int polygon = 0;
    int island = 0;  // id of a connected area: there is a path between all of its spots
  };

  NavMesh(const Ground& ground, float radius, float cellSize);
  ~NavMesh();

  /// A quick test. Returns false if the mesh certainly has no spot within this distance, and true if it may have one.
  bool MayHaveSpotWithin(Vector2 point, float distance) const;
  /// Returns nullopt if the mesh is empty.
  std::optional<MeshPoint> Nearest(Vector2 point, std::optional<int> island = {}) const;
  /// Returns the corners of the path between two spots of one island, including both spots. The result is valid until
  /// the next call.
  const std::vector<Vector2>& Way(const MeshPoint& from, const MeshPoint& to) const;

 private:
  std::unique_ptr<dtNavMesh> _mesh;
  std::unique_ptr<dtNavMeshQuery> _query;
  Vector2 _low, _high;        // the mesh's bounding box
  std::vector<int> _islands;  // for each polygon, the id of its island
  struct PathBuffers;
  std::unique_ptr<PathBuffers> _buffers;  // buffers for the longest possible path
};

}  // namespace engine::navigation
