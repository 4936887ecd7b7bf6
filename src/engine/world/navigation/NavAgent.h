#pragma once
#include <optional>

#include "engine/core/objects/Component.h"
#include "engine/core/objects/Transform.h"
#include "engine/world/navigation/Navigation.h"

namespace engine {

/// Only Complete and Partial can mean "arrived".
enum class PathState : uint8_t { None, Pending, Complete, Partial, Invalid };

/// Somebody who plans ways over the ground. It moves a planned position; its walker reads that and moves the object.
class NavAgent : public Component {
 public:
  static void StepAll();

  int AgentType() const { return _agentType; }
  void SetAgentType(int type);

  using Component::Place;
  /// Exactly there, on the ground or not. The path stays.
  void Place(Vector3 position);
  Vector3 PlannedPosition() const;
  Vector3 Forward() const { return _forward; }
  void SetForward(Vector3 direction);

  /// The way is planned in the next frame, and again whenever the ground changes.
  void SetDestination(Vector3 position);
  void ClearPath();
  PathState Path() const { return _state; }
  /// Infinite without a path.
  float RemainingDistance() const;
  std::optional<Vector3> PathEnd() const;

  /// While it waits at the beginning of a link: where that ends. Whoever takes it across says when it is there.
  std::optional<Vector3> LinkEnd() const;
  void CompleteLink();

  float speed = 3;
  float turnSpeed = 540;  // degrees a second
  float baseOffset = 0;   // above the ground, for its walker
  bool stopped = false;   // it keeps its path
  bool avoidsOthers = false;

 protected:
  /// It goes to the nearest ground.
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  bool HasPath() const { return !_corners.empty(); }
  void Step(float seconds);
  void Plan();
  void Advance(float distance);
  void TurnTo(Vector2 direction, float seconds);
  void Sidestep(float distance);

  AUTHORED int _agentType = 0;
  Vector2 _planned, _destination, _forward{1, 0};
  PathState _state = PathState::None;
  std::vector<navigation::Corner> _corners;
  size_t _next = 0;  // the corner that it heads for; the last one stays so
  int _plannedAtChange = 0;
};

}  // namespace engine
