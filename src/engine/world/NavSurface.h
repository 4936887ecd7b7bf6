#pragma once
#include <vector>

#include "engine/core/Maths.h"
#include "engine/core/objects/Component.h"
#include "engine/core/types/Operation.h"

namespace engine {

/// Ground that can be walked on.
class NavSurface : public Component {
 public:
  /// From what is active below it now.
  Operation Rebuild() { return {}; }  // TODO: builds the mesh, once there is one.
};

/// Keeps agents out while its object is active.
class NavBlocker : public Component {
 public:
  std::vector<Vector2> outline;  // in its own units
};

/// Joins two points of the ground while it is on.
class NavLink : public Component {
 public:
  Vector2 from;  // in its own units
  Vector2 to;
};

}  // namespace engine
