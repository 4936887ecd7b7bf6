#pragma once
#include <optional>

#include "engine/core/objects/Component.h"
#include "engine/core/objects/Transform.h"
#include "engine/world/navigation/Navigation.h"

namespace engine {

/// State of a NavAgent's path. Pending: the path will be planned in the next step. Partial: the path ends at the
/// reachable point nearest to the destination. Invalid: there is no path. An agent can only have arrived if its state
/// is Complete or Partial.
enum class PathState : uint8_t { None, Pending, Complete, Partial, Invalid };

/// Plans paths for its object, such as a character that walks through the home. It only moves a planned position;
/// another component reads that position and moves the object.
class NavAgent : public Component {
 public:
  static void StepAll();

  int AgentType() const { return _agentType; }
  void SetAgentType(int type);

  /// Sets exactly this position, even if an agent can't walk there. Keeps the path.
  void SetPosition(Vector3 position);
  Vector3 PlannedPosition() const;
  Vector3 Forward() const { return _forward; }
  void SetForward(Vector3 direction);

  /// The path is planned in the next step, and again whenever the ground changes.
  void SetDestination(Vector3 position);
  void ClearPath();
  PathState PathStatus() const { return _state; }
  /// Returns infinity if there is no path.
  float RemainingDistance() const;
  std::optional<Vector3> PathEnd() const;

  /// While the agent waits at the start of a NavLink, returns the end of that link. Otherwise returns nullopt. The
  /// caller must move the object across the link, and then call CompleteLink().
  std::optional<Vector3> CurrentLinkEnd() const;
  void CompleteLink();

  float speed = 3;
  float turnSpeed = 540;  // degrees per second
  /// Height of the object above the ground. The agent doesn't use this value. The code that moves the object across a
  /// link adds it to the height of the link's end.
  float baseOffset = 0;
  bool stopped = false;  // doesn't move, but keeps its path
  bool avoidsOthers = false;

 protected:
  /// Starts at the nearest point of the ground.
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  bool HasPath() const { return !_corners.empty(); }
  void Step(float seconds);
  void Plan();
  void Advance(float distance);
  void TurnTowards(Vector2 direction, float seconds);
  void AvoidOtherAgents(float sidestep);

  AUTHORED int _agentType = 0;
  Vector2 _plannedPosition, _destination, _forward{1, 0};
  PathState _state = PathState::None;
  std::vector<navigation::Corner> _corners;
  size_t _nextCorner = 0;  // index of the corner that the agent walks to; stays at the last one
  int _plannedChangeCount = 0;
};

}  // namespace engine
