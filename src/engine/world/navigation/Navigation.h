#pragma once
#include <optional>
#include <vector>

#include "engine/core/Maths.h"

namespace engine {
class NavLink;
class NavSurface;
}  // namespace engine

/// All surfaces and links that are on, as one ground. Surfaces are joined by links only, even where they touch.
namespace engine::navigation {

constexpr float PlaneZ = 276.6f;

struct Corner {
  Vector2 point;
  bool endsLink = false;  // the corner before it is where the link begins
};

void Add(NavSurface& surface);
void Remove(NavSurface& surface);
void Add(NavLink& link);
void Remove(NavLink& link);

/// Counts the changes after which a way must be planned anew.
int Changes();
void Changed();
/// Puts in the meshes that are being built for that type, at the cost of this frame. False when there were none.
bool FinishBuilding(int agentType);

float RadiusOf(int agentType);
std::optional<Vector2> Nearest(int agentType, Vector2 point);
/// The shortest way to the place nearest to the target that can be reached. Empty when there is no ground near the
/// start.
void Plan(int agentType, Vector2 from, Vector2 to, std::vector<Corner>& way);

}  // namespace engine::navigation
