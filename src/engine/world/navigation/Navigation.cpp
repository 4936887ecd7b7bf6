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
constexpr AgentSize AgentSizes[] = {{0, 0.18f}, {-1372625422, 0.1f}};  // who walks, who flies

constexpr float StartReach = 3;     // somebody within furniture still finds his way out
constexpr float LinkReach = 0.5f;   // a link whose end is farther from the ground is blocked
constexpr float SamePlace = 0.01f;  // of two ways that end as near as this, the shorter counts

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
    std::optional<NavMesh::Spot> spot = mesh ? mesh->Nearest(point) : std::nullopt;
    if (!spot || Vector2::Distance(point, spot->point) >= reach) continue;
    reach = Vector2::Distance(point, spot->point);
    nearest = Footing{mesh, *spot};
  }
  return nearest;
}

struct Way {
  /// Goes on within an island.
  Way Walked(const Footing& from, const NavMesh::Spot& to) const {
    Way longer = *this;
    for (Vector2 point : from.mesh->Way(from.spot, to)) longer.Add({point});
    return longer;
  }
  void Add(Corner corner) {
    if (!corners.empty()) length += Vector2::Distance(corners.back().point, corner.point);
    corners.push_back(corner);
  }

  std::vector<Corner> corners;
  float length = 0;
};

/// The start, or an end of a link.
struct Station {
  void Offer(Way other) {
    if (!way || other.length < way->length) way = std::move(other);
  }

  Footing footing;
  int across = -1;  // the link's other end
  std::optional<Way> way;
  bool isSettled = false;
};

std::vector<Station> StationsFrom(int agentType, const Footing& start) {
  std::vector<Station> stations{{.footing = start, .way = Way{{{start.spot.point}}}}};
  for (const NavLink* link : links) {
    Ref<Transform> place = link->Place();
    if (!place) continue;  // destroyed in this frame
    auto here = FootingNear(agentType, place->PointToWorld(link->from), LinkReach);
    auto there = FootingNear(agentType, place->PointToWorld(link->to), LinkReach);
    if (!here || !there) continue;
    int first = static_cast<int>(stations.size());
    stations.push_back({*here, first + 1});
    stations.push_back({*there, first});
  }
  return stations;
}

Station* NearestUnsettled(std::vector<Station>& stations) {
  Station* nearest = nullptr;
  for (Station& one : stations)
    if (one.way && !one.isSettled && (!nearest || one.way->length < nearest->way->length)) nearest = &one;
  return nearest;
}

/// Gives every station that can be reached its shortest way.
void Explore(std::vector<Station>& stations) {
  while (Station* here = NearestUnsettled(stations)) {
    here->isSettled = true;
    for (Station& next : stations)
      if (!next.isSettled && next.footing.mesh == here->footing.mesh &&
          next.footing.spot.island == here->footing.spot.island)
        next.Offer(here->way->Walked(here->footing, next.footing.spot));
    if (here->across < 0) continue;
    Way crossed = *here->way;
    crossed.Add({stations[here->across].footing.spot.point, true});
    stations[here->across].Offer(std::move(crossed));
  }
}

}  // namespace

void Add(NavSurface& surface) { surfaces.push_back(&surface), Changed(); }
void Remove(NavSurface& surface) { std::erase(surfaces, &surface), Changed(); }
void Add(NavLink& link) { links.push_back(&link), Changed(); }
void Remove(NavLink& link) { std::erase(links, &link), Changed(); }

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

std::vector<Corner> Plan(int agentType, Vector2 from, Vector2 to) {
  std::optional<Footing> start = FootingNear(agentType, from, StartReach);
  if (!start) return {};
  std::vector<Station> stations = StationsFrom(agentType, *start);
  Explore(stations);

  Way best;
  float leastGap = INFINITY;
  for (const Station& last : stations) {
    auto end = last.way ? last.footing.mesh->Nearest(to, last.footing.spot.island) : std::nullopt;
    if (!end) continue;
    float gap = Vector2::Distance(end->point, to);
    if (gap > leastGap + SamePlace) continue;
    Way way = last.way->Walked(last.footing, *end);
    if (gap < leastGap - SamePlace || way.length < best.length - SamePlace) best = std::move(way), leastGap = gap;
  }
  return best.corners;
}

}  // namespace engine::navigation
