#pragma once
#include <future>
#include <memory>
#include <vector>

#include "engine/core/Maths.h"
#include "engine/core/objects/Component.h"
#include "engine/core/time/Task.h"
#include "engine/world/navigation/NavMesh.h"

namespace engine {

/// Ground that can be walked on: the floors below it, without the blockers. It builds its first mesh by itself.
class NavSurface : public Component {
 public:
  /// From what is active below it now. The old mesh serves until the new one is there.
  Operation Rebuild();
  bool IsBuilding() const { return _coming.valid(); }
  /// Puts the new mesh in now, also if that holds up the frame. False when none was coming for that type.
  bool FinishBuilding(int agentType);
  /// None for a type that it does not serve, and before the first build.
  const navigation::NavMesh* MeshFor(int agentType) const;

 protected:
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  using Meshes = std::vector<std::shared_ptr<navigation::NavMesh>>;  // one for each type

  static Task<> Build(Ref<NavSurface> surface, int number);
  void PutInComing();

  AUTHORED std::vector<int> _agentTypes{0};
  AUTHORED float _cellSize = 0.0625f;  // the finest detail; half of it costs four times as much
  Meshes _meshes;
  std::shared_future<Meshes> _coming;  // made by the thread that asks for it first
  navigation::Ground _ground;          // of the last build
  Operation _building;
  int _builds = 0;
};

/// A shape that its surface's agents can walk on while its object is active.
class NavFloor : public Component {
 public:
  std::vector<Vector2> outline;  // in its own units
};

/// Keeps agents out while its object is active.
class NavBlocker : public Component {
 public:
  std::vector<Vector2> outline;  // in its own units
};

/// Leads from one point of the ground to another while it is on. Who may come back has a second link.
class NavLink : public Component {
 public:
  Vector2 from;  // in its own units
  Vector2 to;

 protected:
  void OnEnabled() override;
  void OnDisabled() override;
};

}  // namespace engine
