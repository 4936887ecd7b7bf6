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
constexpr AgentSize AgentSizes[] = {{0, 0.18f}, {-1372625422, 0.1f}};  // walking agents, flying agents

constexpr float StartReach = 3;    // an agent may start this far from the ground, for example inside furniture
constexpr float LinkReach = 0.5f;  // a link is blocked if one of its ends is farther from the ground
// If two paths end equally near to the target, the shorter path is used. Differences up to this value count as equal.
constexpr float SamePlace = 0.01f;

std::vector<NavSurface*> surfaces;
std::vector<NavLink*> links;
int changes = 0;

struct Footing {
  const NavMesh* mesh;
  NavMesh::Spot spot;
};

std::optional<Footing> FootingNear(int agentType, Vector2 point, float reach) {
  std::optional<Footing> nearest;
  for (const NavSurface* surface : surfaces) {
    const NavMesh* mesh = surface->MeshFor(agentType);
    if (!mesh || !mesh->MayReach(point, reach)) continue;
    std::optional<NavMesh::Spot> spot = mesh->Nearest(point);
    if (!spot || Vector2::Distance(point, spot->point) >= reach) continue;
    reach = Vector2::Distance(point, spot->point);
    nearest = Footing{mesh, *spot};
  }
  return nearest;
}

/// A node of the path search: the start of the path, or one end of a link. At the start of a link, an agent can only
/// cross the link. From all other nodes, it can walk to the links on the same island.
struct Station {
  bool BeginsLink() const { return across >= 0; }
  bool IsReached() const { return length < INFINITY; }
  void Offer(const Station& from, float further, bool byLink) {
    if (from.length + further < length) {
      length = from.length + further;
      before = &from;
      endsLink = byLink;
    }
  }

  Footing footing;
  int across = -1;  // index of the node at the end of the link that starts here, or -1
  // The shortest path to this node that was found so far: its length, and the node before this one.
  float length = INFINITY;
  const Station* before = nullptr;
  bool endsLink = false;
  bool isSettled = false;
};
std::vector<Station> stations;  // the nodes of the current search

void SetUpStations(int agentType, const Footing& start) {
  stations.assign(1, {.footing = start, .length = 0});
  for (const NavLink* link : links) {
    Ref<Transform> place = link->Place();
    if (!place) continue;  // the link was destroyed in this frame
    auto here = FootingNear(agentType, place->PointToWorld(link->from), LinkReach);
    auto there = FootingNear(agentType, place->PointToWorld(link->to), LinkReach);
    if (!here || !there) continue;
    stations.push_back({*here, static_cast<int>(stations.size()) + 1});
    stations.push_back({*there});
  }
}

/// Returns the length of the path between two spots of one island.
float WalkLength(const Footing& from, const NavMesh::Spot& to) {
  float length = 0;
  Vector2 last = from.spot.point;
  for (Vector2 point : from.mesh->Way(from.spot, to)) length += Vector2::Distance(std::exchange(last, point), point);
  return length;
}

void AddWalk(const Footing& from, const NavMesh::Spot& to, std::vector<Corner>& way) {
  for (Vector2 point : from.mesh->Way(from.spot, to)) way.push_back({point});
}

void AddWayTo(const Station& station, std::vector<Corner>& way) {
  if (station.before) AddWayTo(*station.before, way);
  if (station.before && !station.endsLink)
    AddWalk(station.before->footing, station.footing.spot, way);
  else
    way.push_back({station.footing.spot.point, station.endsLink});
}

Station* NearestUnsettled() {
  Station* nearest = nullptr;
  for (Station& one : stations)
    if (one.IsReached() && !one.isSettled && (!nearest || one.length < nearest->length)) nearest = &one;
  return nearest;
}

/// Finds the shortest path to each node that can be reached.
void Explore() {
  while (Station* here = NearestUnsettled()) {
    here->isSettled = true;
    if (here->BeginsLink()) {
      Station& beyond = stations[here->across];
      beyond.Offer(*here, Vector2::Distance(here->footing.spot.point, beyond.footing.spot.point), true);
      continue;
    }
    for (Station& next : stations)
      if (next.BeginsLink() && !next.isSettled && next.footing.mesh == here->footing.mesh &&
          next.footing.spot.island == here->footing.spot.island)
        next.Offer(*here, WalkLength(here->footing, next.footing.spot), false);
  }
}

}  // namespace

void Add(NavSurface& surface) {
  surfaces.push_back(&surface);
  Changed();
}
void Remove(NavSurface& surface) {
  std::erase(surfaces, &surface);
  Changed();
}
void Add(NavLink& link) {
  links.push_back(&link);
  stations.reserve(2 * links.size() + 1);
  Changed();
}
void Remove(NavLink& link) {
  std::erase(links, &link);
  Changed();
}

int Changes() { return changes; }
void Changed() { ++changes; }

bool FinishBuilding(int agentType) {
  return std::ranges::count_if(surfaces, [=](NavSurface* surface) { return surface->FinishBuilding(agentType); }) > 0;
}

float RadiusOf(int agentType) {
  const AgentSize* size = std::ranges::find(AgentSizes, agentType, &AgentSize::type);
  return (size == std::end(AgentSizes) ? AgentSizes : size)->radius;
}

std::optional<Vector2> Nearest(int agentType, Vector2 point) {
  std::optional<Footing> footing = FootingNear(agentType, point, StartReach);
  return footing ? std::optional(footing->spot.point) : std::nullopt;
}

void Plan(int agentType, Vector2 from, Vector2 to, std::vector<Corner>& way) {
  way.clear();
  std::optional<Footing> start = FootingNear(agentType, from, StartReach);
  if (!start) return;
  SetUpStations(agentType, *start);
  Explore();

  const Station* best = nullptr;
  NavMesh::Spot bestEnd;
  float leastGap = INFINITY, leastLength = 0;
  for (const Station& last : stations) {
    if (last.BeginsLink() || !last.IsReached()) continue;
    auto end = last.footing.mesh->Nearest(to, last.footing.spot.island);
    if (!end) continue;
    float gap = Vector2::Distance(end->point, to);
    if (gap > leastGap + SamePlace) continue;
    float length = last.length + WalkLength(last.footing, *end);
    if (gap < leastGap - SamePlace || length < leastLength - SamePlace) {
      best = &last;
      bestEnd = *end;
      leastGap = gap;
      leastLength = length;
    }
  }
  if (!best) return;
  AddWayTo(*best, way);
  AddWalk(best->footing, bestEnd, way);
}

}  // namespace engine::navigation
