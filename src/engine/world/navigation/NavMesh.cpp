#include "engine/world/navigation/NavMesh.h"

#include <recastnavigation/DetourNavMeshBuilder.h>
#include <recastnavigation/DetourNavMeshQuery.h>
#include <recastnavigation/Recast.h>

#include <array>

namespace engine::navigation {
namespace {

constexpr int Headroom = 3;         // in cells; required height above the ground; Recast needs at least 3
constexpr int MinIslandCells = 40;  // in cells; smaller islands are removed
constexpr int LongestEdge = 48;     // in cells; the path search is inaccurate in very large polygons
constexpr float EdgeError = 1;      // in cells; how far a simplified edge may be off

// In Recast, the ground plane has the axes x and z. In the game, it has x and y.
using Triple = std::array<float, 3>;
Triple ToLibrary(Vector2 point) { return {point.x, 0, point.y}; }
Vector2 FromLibrary(const Triple& point) { return {point[0], point[2]}; }

template <class T>
using UniqueHandle = std::unique_ptr<T, void (*)(T*)>;

void ThrowIfFailed(bool worked) {
  if (!worked) throw std::runtime_error("a navigation mesh could not be built");
}

/// The ground as a grid of cells, each of which is walkable or not.
struct Grid {
  Grid(const Ground& ground, float cellSize) : cell(cellSize) {
    for (const Polygon& floor : ground.floors)
      for (Vector2 corner : floor) {
        low = {std::min(low.x, corner.x - cell), std::min(low.y, corner.y - cell)};
        high = {std::max(high.x, corner.x + cell), std::max(high.y, corner.y + cell)};
      }
    if (low.x > high.x) return;
    width = static_cast<int>((high.x - low.x) / cell) + 1;
    height = static_cast<int>((high.y - low.y) / cell) + 1;
    isFloor.resize(static_cast<size_t>(width) * height);
    for (const Polygon& floor : ground.floors) Paint(floor, true);
    for (const Polygon& blocker : ground.blockers) Paint(blocker, false);
  }

  void Paint(const Polygon& shape, bool value) {
    std::vector<int> crossings;
    for (int row = 0; row < height; ++row) {
      float y = low.y + (row + 0.5f) * cell;
      crossings.clear();
      for (size_t at = 0; at < shape.size(); ++at) {
        Vector2 a = shape[at], b = shape[(at + 1) % shape.size()];
        if ((a.y > y) == (b.y > y)) continue;
        float x = a.x + (b.x - a.x) * (y - a.y) / (b.y - a.y);
        crossings.push_back(std::clamp<int>(std::lround((x - low.x) / cell), 0, width));
      }
      std::ranges::sort(crossings);
      auto cells = isFloor.begin() + row * width;
      for (size_t at = 0; at < crossings.size(); at += 2)
        std::fill(cells + crossings[at], cells + crossings[at + 1], value);
    }
  }

  float cell;
  Vector2 low{INFINITY, INFINITY}, high{-INFINITY, -INFINITY};
  int width = 0, height = 0;
  std::vector<uint8_t> isFloor;
};

UniqueHandle<rcPolyMesh> PolygonsOf(const Grid& grid, float radius) {
  rcContext context(false);
  UniqueHandle<rcHeightfield> field(rcAllocHeightfield(), rcFreeHeightField);
  ThrowIfFailed(rcCreateHeightfield(&context, *field, grid.width, grid.height, ToLibrary(grid.low).data(),
                                    ToLibrary(grid.high).data(), grid.cell, grid.cell));
  for (int at = 0; at < std::ssize(grid.isFloor); ++at)
    if (grid.isFloor[at])
      ThrowIfFailed(rcAddSpan(&context, *field, at % grid.width, at / grid.width, 0, 1, RC_WALKABLE_AREA, 1));

  UniqueHandle<rcCompactHeightfield> open(rcAllocCompactHeightfield(), rcFreeCompactHeightfield);
  ThrowIfFailed(rcBuildCompactHeightfield(&context, Headroom, 1, *field, *open));
  ThrowIfFailed(rcErodeWalkableArea(&context, static_cast<int>(std::ceil(radius / grid.cell)), *open));
  ThrowIfFailed(rcBuildDistanceField(&context, *open));
  ThrowIfFailed(rcBuildRegions(&context, *open, 0, MinIslandCells, 10 * MinIslandCells));

  UniqueHandle<rcContourSet> contours(rcAllocContourSet(), rcFreeContourSet);
  ThrowIfFailed(rcBuildContours(&context, *open, EdgeError, LongestEdge, *contours));
  UniqueHandle<rcPolyMesh> polygons(rcAllocPolyMesh(), rcFreePolyMesh);
  ThrowIfFailed(rcBuildPolyMesh(&context, *contours, DT_VERTS_PER_POLYGON, *polygons));
  return polygons;
}

std::vector<int> IslandsOf(const rcPolyMesh& mesh) {
  std::vector<int> islands(mesh.npolys, -1), open;
  for (int first = 0; first < mesh.npolys; ++first)
    for (open = {first}; !open.empty();) {
      int polygon = open.back();
      open.pop_back();
      if (islands[polygon] >= 0) continue;
      islands[polygon] = first;
      const unsigned short* neighbours = mesh.polys + (2 * polygon + 1) * mesh.nvp;
      for (int side = 0; side < mesh.nvp; ++side)
        if (neighbours[side] < mesh.npolys) open.push_back(neighbours[side]);
    }
  return islands;
}

void InitNavMesh(dtNavMesh& mesh, const rcPolyMesh& polygons) {
  std::vector<unsigned short> flags(polygons.npolys, 1);
  dtNavMeshCreateParams source{.verts = polygons.verts,
                               .vertCount = polygons.nverts,
                               .polys = polygons.polys,
                               .polyFlags = flags.data(),
                               .polyAreas = polygons.areas,
                               .polyCount = polygons.npolys,
                               .nvp = polygons.nvp,
                               .cs = polygons.cs,
                               .ch = polygons.ch};
  rcVcopy(source.bmin, polygons.bmin);
  rcVcopy(source.bmax, polygons.bmax);
  unsigned char* data = nullptr;
  int size = 0;
  ThrowIfFailed(dtCreateNavMeshData(&source, &data, &size));
  ThrowIfFailed(dtStatusSucceed(mesh.init(data, size, DT_TILE_FREE_DATA)));
}

dtPolyRef RefOf(const dtNavMesh& mesh, int polygon) { return mesh.getPolyRefBase(mesh.getTile(0)) | polygon; }

}  // namespace

struct NavMesh::PathBuffers {
  explicit PathBuffers(size_t polygons) : corridor(polygons), corners(polygons + 2) { way.reserve(corners.size()); }
  std::vector<dtPolyRef> corridor;
  std::vector<Triple> corners;
  std::vector<Vector2> way;
};

NavMesh::NavMesh(const Ground& ground, float radius, float cellSize) {
  Grid grid(ground, cellSize);
  if (std::ranges::count(grid.isFloor, 1) == 0) return;
  UniqueHandle<rcPolyMesh> polygons = PolygonsOf(grid, radius);
  if (polygons->npolys == 0) return;
  _mesh = std::make_unique<dtNavMesh>();
  InitNavMesh(*_mesh, *polygons);
  _query = std::make_unique<dtNavMeshQuery>();
  ThrowIfFailed(dtStatusSucceed(_query->init(_mesh.get(), polygons->npolys + 64)));
  _low = grid.low;
  _high = grid.high;
  _islands = IslandsOf(*polygons);
  _buffers = std::make_unique<PathBuffers>(_islands.size());
}

NavMesh::~NavMesh() = default;

bool NavMesh::MayHaveSpotWithin(Vector2 point, float distance) const {
  const Vector2 nearest{std::clamp(point.x, _low.x, _high.x), std::clamp(point.y, _low.y, _high.y)};
  return Vector2::Distance(point, nearest) < distance;
}

std::optional<NavMesh::MeshPoint> NavMesh::Nearest(Vector2 point, std::optional<int> island) const {
  std::optional<MeshPoint> nearest;
  float least = INFINITY;
  for (int polygon = 0; polygon < std::ssize(_islands) && least > 0; ++polygon) {
    if (island && _islands[polygon] != *island) continue;
    Triple found;
    if (dtStatusFailed(
            _query->closestPointOnPolyBoundary(RefOf(*_mesh, polygon), ToLibrary(point).data(), found.data())))
      continue;
    if (float distance = Vector2::Distance(point, FromLibrary(found)); distance < least) {
      least = distance;
      nearest = MeshPoint{FromLibrary(found), polygon, _islands[polygon]};
    }
  }
  return nearest;
}

const std::vector<Vector2>& NavMesh::Way(const MeshPoint& from, const MeshPoint& to) const {
  const Triple start = ToLibrary(from.point), end = ToLibrary(to.point);
  const dtQueryFilter anywhere;
  auto& [corridor, corners, way] = *_buffers;
  int polygons = 0, count = 0;
  _query->findPath(RefOf(*_mesh, from.polygon), RefOf(*_mesh, to.polygon), start.data(), end.data(), &anywhere,
                   corridor.data(), &polygons, static_cast<int>(corridor.size()));
  _query->findStraightPath(start.data(), end.data(), corridor.data(), polygons, corners[0].data(), nullptr, nullptr,
                           &count, static_cast<int>(corners.size()));
  way.clear();
  for (int at = 0; at < count; ++at) way.push_back(FromLibrary(corners[at]));
  return way;
}

}  // namespace engine::navigation
