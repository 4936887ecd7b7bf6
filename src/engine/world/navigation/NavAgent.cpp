#include "engine/world/navigation/NavAgent.h"

#include "engine/core/time/Clock.h"

namespace engine {
namespace {

constexpr float ArrivalTolerance = 0.01f;
// Paths keep a distance from edges. If the destination is closer to an edge, the agent still walks to it, but only if
// it is at most this far from the end of the path.
constexpr float LastStep = 0.35f;
constexpr float CrowdingDistance = 1;
constexpr size_t ReservedCorners = 64;

std::vector<NavAgent*> agents;

Vector3 OnPlane(Vector2 point) { return {point.x, point.y, navigation::PlaneZ}; }

bool IsGround(int agentType, Vector2 point) {
  std::optional<Vector2> nearest = navigation::Nearest(agentType, point);
  return nearest && Vector2::Distance(*nearest, point) < ArrivalTolerance;
}

}  // namespace

void NavAgent::StepAll() {
  for (NavAgent* agent : agents) agent->Step(Clock::Delta());
}

void NavAgent::OnEnabled() {
  Vector2 here = GetTransform()->Position();
  _plannedPosition = navigation::Nearest(_agentType, here).value_or(here);
  _corners.reserve(ReservedCorners);
  agents.push_back(this);
}

void NavAgent::OnDisabled() {
  ClearPath();
  std::erase(agents, this);
}

void NavAgent::SetAgentType(int type) {
  _agentType = type;
  if (_state != PathState::None) SetDestination(_destination);
}

void NavAgent::SetPosition(Vector3 position) {
  _plannedPosition = position;
  GetTransform()->SetPosition(OnPlane(position));
}

Vector3 NavAgent::PlannedPosition() const { return OnPlane(_plannedPosition); }

void NavAgent::SetForward(Vector3 direction) {
  if (Vector2 flat = Vector2(direction).Normalized(); flat != Vector2()) _forward = flat;
}

// ---- Setting, planning and clearing the path.

void NavAgent::SetDestination(Vector3 position) {
  ClearPath();
  _destination = position;
  _state = PathState::Pending;
}

void NavAgent::ClearPath() {
  _corners.clear();
  _state = PathState::None;
}

float NavAgent::RemainingDistance() const {
  if (!HasPath()) return INFINITY;
  float distance = Vector2::Distance(_plannedPosition, _corners[_nextCorner].point);
  for (size_t at = _nextCorner + 1; at < _corners.size(); ++at)
    distance += Vector2::Distance(_corners[at - 1].point, _corners[at].point);
  return distance;
}

std::optional<Vector3> NavAgent::PathEnd() const {
  return HasPath() ? std::optional(OnPlane(_corners.back().point)) : std::nullopt;
}

std::optional<Vector3> NavAgent::CurrentLinkEnd() const {
  return HasPath() && _corners[_nextCorner].endsLink ? std::optional(OnPlane(_corners[_nextCorner].point))
                                                     : std::nullopt;
}

void NavAgent::CompleteLink() {
  if (!CurrentLinkEnd()) return;
  _plannedPosition = _corners[_nextCorner].point;
  _corners[_nextCorner].endsLink = false;
}

void NavAgent::Plan() {
  _plannedChangeCount = navigation::ChangeCount();
  navigation::Plan(_agentType, _plannedPosition, _destination, _corners);
  _nextCorner = 0;
  if (HasPath() && Vector2::Distance(_corners.back().point, _destination) <= LastStep) {
    _corners.push_back({_destination});
    _state = PathState::Complete;
  } else if (navigation::FinishBuilding(_agentType)) {
    // Plan again with the new mesh, which may have a path. FinishBuilding() completes the mesh now, because the worker
    // would take an unknown number of frames.
    Plan();
  } else {
    _state = HasPath() ? PathState::Partial : PathState::Invalid;
  }
}

// ---- Moving along the path.

void NavAgent::Step(float seconds) {
  if (_state == PathState::None) return;
  if (!CurrentLinkEnd() && (_state == PathState::Pending || _plannedChangeCount != navigation::ChangeCount())) Plan();
  if (!HasPath() || stopped) return;
  Advance(speed * seconds);
  TurnTowards(_corners[_nextCorner].point - _plannedPosition, seconds);
  if (avoidsOthers && !CurrentLinkEnd()) AvoidOtherAgents(speed * seconds);
}

void NavAgent::Advance(float distance) {
  for (; !_corners[_nextCorner].endsLink; ++_nextCorner) {
    Vector2 ahead = _corners[_nextCorner].point - _plannedPosition;
    if (ahead.Length() > distance) {
      _plannedPosition += ahead.Normalized() * distance;
      return;
    }
    _plannedPosition = _corners[_nextCorner].point;
    distance -= ahead.Length();
    if (_nextCorner + 1 == _corners.size()) return;
  }
}

void NavAgent::TurnTowards(Vector2 direction, float seconds) {
  if (direction.Length() < ArrivalTolerance) return;
  float turn = std::clamp(SignedAngle(_forward, direction), -turnSpeed * seconds, turnSpeed * seconds);
  SetForward(Quaternion::Around({0, 0, 1}, turn) * Vector3(_forward));
}

void NavAgent::AvoidOtherAgents(float sidestep) {
  if (Vector2::Distance(_plannedPosition, _corners[_nextCorner].point) < CrowdingDistance) return;
  const Vector2 left{-_forward.y, _forward.x};
  for (const NavAgent* other : agents) {
    Vector2 between = other->_plannedPosition - _plannedPosition;
    float crowding = 1 - between.Length() / CrowdingDistance;
    if (crowding <= 0 || Vector2::Dot(between, _forward) <= 0) continue;
    Vector2 aside = _plannedPosition + left * (sidestep * crowding * (Vector2::Dot(between, left) > 0 ? -2 : 2));
    if (IsGround(_agentType, aside)) _plannedPosition = aside;
  }
}

}  // namespace engine
