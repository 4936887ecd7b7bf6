#include "engine/world/navigation/Navigation.h"

#include "engine/core/objects/Transform.h"
#include "engine/world/navigation/NavMesh.h"
#include "engine/world/navigation/NavSurface.h"

namespace engine::navigation {
namespace {

struct AgentSize {
  int type;
  float radius;
};
constexpr AgentSize AgentSizes[] = {{0, 0.18f}, {-1372625422, 0.1f}};  // walking characters, flying characters

constexpr float StartReach = 3;    // an agent may start this far from the ground, for example inside furniture
constexpr float LinkReach = 0.5f;  // a link is blocked if one of its ends is farther from the ground
// If two paths end equally near to the target, the shorter path is used. Differences up to this value count as equal.
constexpr float EqualDistance = 0.01f;

std::vector<NavSurface*> surfaces;
std::vector<NavLink*> links;
int changes = 0;

struct GroundPoint {
  const NavMesh* mesh;
  NavMesh::MeshPoint spot;
};

std::optional<GroundPoint> NearestGround(int agentType, Vector2 point, float reach) {
  std::optional<GroundPoint> nearest;
  for (const NavSurface* surface : surfaces) {
    const NavMesh* mesh = surface->MeshFor(agentType);
    if (!mesh || !mesh->MayHaveSpotWithin(point, reach)) continue;
    std::optional<NavMesh::MeshPoint> spot = mesh->Nearest(point);
    if (!spot || Vector2::Distance(point, spot->point) >= reach) continue;
    reach = Vector2::Distance(point, spot->point);
    nearest = GroundPoint{mesh, *spot};
  }
  return nearest;
}

/// A node of the path search: the start of the path, or one end of a link. From the start of a link, the path can only
/// continue across the link. From all other nodes, it can continue to every link on the same island (a connected part
/// of the ground).
struct SearchNode {
  bool BeginsLink() const { return across >= 0; }
  bool IsReached() const { return length < INFINITY; }
  void UpdateIfShorter(const SearchNode& from, float distance, bool byLink) {
    if (from.length + distance < length) {
      length = from.length + distance;
      before = &from;
      endsLink = byLink;
    }
  }

  GroundPoint footing;
  int across = -1;  // index of the node at the end of the link that starts here, or -1
  // The shortest path to this node that was found so far: its length, and the node before this one.
  float length = INFINITY;
  const SearchNode* before = nullptr;
  bool endsLink = false;
  bool isSettled = false;
};
std::vector<SearchNode> searchNodes;

void InitSearchNodes(int agentType, const GroundPoint& start) {
  searchNodes.assign(1, {.footing = start, .length = 0});
  for (const NavLink* link : links) {
    Ref<Transform> place = link->GetTransform();
    if (!place) continue;  // the link was destroyed in this frame
    auto here = NearestGround(agentType, place->PointToWorld(link->from), LinkReach);
    auto there = NearestGround(agentType, place->PointToWorld(link->to), LinkReach);
    if (!here || !there) continue;
    searchNodes.push_back({*here, static_cast<int>(searchNodes.size()) + 1});
    searchNodes.push_back({*there});
  }
}

/// Returns the length of the path between two spots of one island.
float WalkLength(const GroundPoint& from, const NavMesh::MeshPoint& to) {
  float length = 0;
  Vector2 last = from.spot.point;
  for (Vector2 point : from.mesh->Way(from.spot, to)) length += Vector2::Distance(std::exchange(last, point), point);
  return length;
}

void AddWalk(const GroundPoint& from, const NavMesh::MeshPoint& to, std::vector<Corner>& way) {
  for (Vector2 point : from.mesh->Way(from.spot, to)) way.push_back({point});
}

void AddPathTo(const SearchNode& node, std::vector<Corner>& way) {
  if (node.before) AddPathTo(*node.before, way);
  if (node.before && !node.endsLink)
    AddWalk(node.before->footing, node.footing.spot, way);
  else
    way.push_back({node.footing.spot.point, node.endsLink});
}

SearchNode* NearestUnsettled() {
  SearchNode* nearest = nullptr;
  for (SearchNode& one : searchNodes)
    if (one.IsReached() && !one.isSettled && (!nearest || one.length < nearest->length)) nearest = &one;
  return nearest;
}

/// Finds the shortest path to each node that can be reached.
void FindShortestPathsFromStart() {
  while (SearchNode* here = NearestUnsettled()) {
    here->isSettled = true;
    if (here->BeginsLink()) {
      SearchNode& beyond = searchNodes[here->across];
      beyond.UpdateIfShorter(*here, Vector2::Distance(here->footing.spot.point, beyond.footing.spot.point), true);
      continue;
    }
    for (SearchNode& next : searchNodes)
      if (next.BeginsLink() && !next.isSettled && next.footing.mesh == here->footing.mesh &&
          next.footing.spot.island == here->footing.spot.island)
        next.UpdateIfShorter(*here, WalkLength(here->footing, next.footing.spot), false);
  }
}

}  // namespace

void Add(NavSurface& surface) {
  surfaces.push_back(&surface);
  InvalidatePaths();
}
void Remove(NavSurface& surface) {
  std::erase(surfaces, &surface);
  InvalidatePaths();
}
void Add(NavLink& link) {
  links.push_back(&link);
  searchNodes.reserve(2 * links.size() + 1);
  InvalidatePaths();
}
void Remove(NavLink& link) {
  std::erase(links, &link);
  InvalidatePaths();
}

int ChangeCount() { return changes; }
void InvalidatePaths() { ++changes; }

bool FinishBuilding(int agentType) {
  return std::ranges::count_if(surfaces, [=](NavSurface* surface) { return surface->FinishBuilding(agentType); }) > 0;
}

float RadiusOf(int agentType) {
  const AgentSize* size = std::ranges::find(AgentSizes, agentType, &AgentSize::type);
  return (size == std::end(AgentSizes) ? AgentSizes : size)->radius;
}

std::optional<Vector2> Nearest(int agentType, Vector2 point) {
  std::optional<GroundPoint> footing = NearestGround(agentType, point, StartReach);
  return footing ? std::optional(footing->spot.point) : std::nullopt;
}

void Plan(int agentType, Vector2 from, Vector2 to, std::vector<Corner>& way) {
  way.clear();
  std::optional<GroundPoint> start = NearestGround(agentType, from, StartReach);
  if (!start) return;
  InitSearchNodes(agentType, *start);
  FindShortestPathsFromStart();

  const SearchNode* best = nullptr;
  NavMesh::MeshPoint bestEnd;
  float leastGap = INFINITY, leastLength = 0;
  for (const SearchNode& last : searchNodes) {
    if (last.BeginsLink() || !last.IsReached()) continue;
    auto end = last.footing.mesh->Nearest(to, last.footing.spot.island);
    if (!end) continue;
    float gap = Vector2::Distance(end->point, to);
    if (gap > leastGap + EqualDistance) continue;
    float length = last.length + WalkLength(last.footing, *end);
    if (gap < leastGap - EqualDistance || length < leastLength - EqualDistance) {
      best = &last;
      bestEnd = *end;
      leastGap = gap;
      leastLength = length;
    }
  }
  if (!best) return;
  AddPathTo(*best, way);
  AddWalk(best->footing, bestEnd, way);
}

}  // namespace engine::navigation
