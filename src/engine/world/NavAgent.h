#pragma once
#include <limits>
#include <optional>

#include "engine/core/objects/Component.h"
#include "engine/core/objects/Transform.h"

namespace engine {

/// Only Complete and Partial can mean "arrived".
enum class PathState : uint8_t { None, Pending, Complete, Partial, Invalid };

/// Somebody who plans ways over the ground. It moves a planned position; its walker reads that and moves the object.
// TODO: the navigation mesh will answer; until it exists an agent stands where it is put and finds no path.
class NavAgent : public Component {
 public:
  int AgentType() const { return _agentType; }
  void SetAgentType(int type) { _agentType = type; }

  using Component::Place;
  /// Exactly there, on the ground or not.
  void Place(Vector3 position) { _planned = _destination = position; }
  bool OnMesh() const { return false; }
  Vector3 PlannedPosition() const { return _planned; }
  void SetPlannedPosition(Vector3 position) { _planned = position; }

  Vector3 Destination() const { return _destination; }
  void SetDestination(Vector3 position) { _destination = position; }
  void ClearPath() { _destination = _planned; }
  PathState Path() const { return PathState::None; }
  float RemainingDistance() const { return std::numeric_limits<float>::infinity(); }
  std::optional<Vector3> PathEnd() const { return {}; }

  /// While it waits at the beginning of a link: where that ends. Whoever takes it across says when it is there.
  std::optional<Vector3> LinkEnd() const { return {}; }
  void CompleteLink() {}

 private:
  AUTHORED int _agentType = 0;
  Vector3 _planned, _destination;
};

}  // namespace engine
