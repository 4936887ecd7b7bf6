#pragma once
#include <optional>
#include <vector>

#include "engine/core/Maths.h"

namespace engine {
class NavLink;
class NavSurface;
}  // namespace engine

/// Finds paths on the ground, which consists of all enabled surfaces. A path can only lead from one surface to another
/// across a link, even if the surfaces touch.
namespace engine::navigation {

constexpr float PlaneZ = 276.6f;

struct Corner {
  Vector2 point;
  bool endsLink = false;  // this corner is the end of a link, and the corner before it is the link's start
};

void Add(NavSurface& surface);
void Remove(NavSurface& surface);
void Add(NavLink& link);
void Remove(NavLink& link);

/// Counts the changes of the ground. After a change, paths must be planned again.
int ChangeCount();
void InvalidatePaths();
/// Finishes all meshes that are being built for this agent type, even if this delays the frame. Returns false if there
/// were none.
bool FinishBuilding(int agentType);

float RadiusOf(int agentType);
std::optional<Vector2> Nearest(int agentType, Vector2 point);
/// Writes the shortest path to the reachable point that is nearest to the target. The path is empty if there is no
/// ground near the start.
void Plan(int agentType, Vector2 from, Vector2 to, std::vector<Corner>& way);

}  // namespace engine::navigation
