#pragma once
#include <future>
#include <memory>
#include <vector>

#include "engine/core/Maths.h"
#include "engine/core/objects/Component.h"
#include "engine/core/time/Task.h"
#include "engine/world/navigation/NavMesh.h"

namespace engine {

/// Ground on which agents (objects with a NavAgent) can walk: all floors below its object, without the blockers. It
/// builds its first mesh when it is enabled.
class NavSurface : public Component {
 public:
  /// Builds a new mesh from the floors and blockers that are active now. The old mesh is used until the new one is
  /// ready.
  Awaitable Rebuild();
  bool IsBuilding() const { return _nextMeshes.valid(); }
  /// Finishes the new mesh now, even if this delays the frame. Returns false if no mesh for this agent type was being
  /// built.
  bool FinishBuilding(int agentType);
  /// Returns null if the surface has no mesh for this agent type, or if its first mesh is not ready.
  const navigation::NavMesh* MeshFor(int agentType) const;

 protected:
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  using Meshes = std::vector<std::shared_ptr<navigation::NavMesh>>;  // one per agent type

  static Task<> ApplyWhenBuilt(Ref<NavSurface> surface, int number);
  void ApplyBuiltMeshes();

  AUTHORED std::vector<int> _agentTypes{0};
  AUTHORED float _cellSize = 0.0625f;  // the smallest detail; half the size takes four times as long to build
  Meshes _meshes;
  std::shared_future<Meshes> _nextMeshes;  // the new meshes; the first thread that waits for them builds them
  navigation::Ground _ground;              // the shapes from which the last mesh was built
  Awaitable _building;
  int _buildCount = 0;
};

/// A shape that agents can walk on, if its object is active when the surface is built.
class NavFloor : public Component {
 public:
  std::vector<Vector2> outline;  // in local coordinates
};

/// A shape that agents can't enter, if its object is active when the surface is built.
class NavBlocker : public Component {
 public:
  std::vector<Vector2> outline;  // in local coordinates
};

/// Lets agents cross from one point of the ground to another, while it is enabled. Works in one direction only.
class NavLink : public Component {
 public:
  Vector2 from;  // in local coordinates
  Vector2 to;

 protected:
  void OnEnabled() override;
  void OnDisabled() override;
};

}  // namespace engine
