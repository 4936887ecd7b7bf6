/*
 * Moves a person along the navigation mesh in steps: start the animation, prepare the agent, walk
 * to points, arrive. Init hands each step the mover, person and agent, so it has to come before
 * Start. While walking, the agent plans a position, the step takes over part of that movement, and
 * then writes the result to both the person and the agent, so that neither runs ahead. The walking
 * steps calculate in navigation positions and convert them with PersonMoveHelper when they place
 * the person.
 */
#include "home/story/paths/MoveActions.h"

#include "engine/world/navigation/NavAgent.h"
#include "framework/GameDebug.h"
#include "home/scene/ConstructManager.h"
#include "home/story/drawables/DrawableObject.h"
#include "home/story/paths/PersonMoveHelper.h"
#include "home/story/paths/PersonNavMover.h"
#include "home/story/persons/Person.h"
#include "home/story/screenplays/ScreenplayManager.h"
#include "puzzle/view/TimeConfiguration.h"

namespace {

constexpr float ArrivalDistance = 0.1f, MinMovement = 0.01f;
constexpr float UnseenHaste = 12;  // factor of the speed
const Vector2 BodySize{1.6f, 2.8f};

// Adds up the x and y distances and ignores z, so two points that differ only in z count as equal.
bool Differ(Vector2 a, Vector2 b) { return std::abs(a.x - b.x) + std::abs(a.y - b.y) > 0.001f; }

/// True if the player can only watch, and doesn't see this person.
bool IsAwaited(const Person& person) {
  const Ref<ConstructManager> home = ConstructManager::Instance();
  // The position is at the feet, so the centre of the tested box is moved up by half the body
  // height, 1.4.
  const Vector2 feet = person.GetTransform()->Position();
  return home->IsScreenplayBlock() && !home->IsBoundsInCamera({feet + Vector2(0, BodySize.y / 2), BodySize});
}

std::string TextOf(Vector3 point) { return fmt::format("({:.1f}, {:.1f}, {:.1f})", point.x, point.y, point.z); }

std::string RunningScreenplayNames() {
  std::string names;
  Ref<SceneObject> folder = ScreenplayManager::Instance()->Object();
  for (int at = 0; at < folder->ChildCount(); ++at)
    if (Ref<SceneObject> child = folder->Child(at)) names += child->Name() + ",";
  return names;
}

}  // namespace

Ref<MoveActionBase> MoveActionBase::Init(Ref<Tessel::Construct::PersonNavMover> mover, Ref<Person> person,
                                         Ref<NavAgent> agent) {
  MoveOwner = mover;
  _person = person;
  _agent = agent;
  return this;
}

float MoveActionBase::GetCurrentSpeed() const { return 0; }
void MoveActionBase::Start() {}

Vector3 MoveActionBase::PersonNavPosition() const {
  return PersonMoveHelper::TransToNavPosition(_person->GetTransform()->Position());
}

// ---- Starting a walk.

MoveAction_WaitStart::MoveAction_WaitStart(bool run, std::string animation)
    : isRun(run), specialAnim(std::move(animation)) {}

void MoveAction_WaitStart::Start() {
  // Running wins over a special animation: if both are given, "paobu" plays.
  _person->PlayAnimation(isRun ? "paobu" : specialAnim.empty() ? "zoulu" : specialAnim);
}

bool MoveAction_WaitStart::Update() {
  if (!_person->IsAnimationSwitching()) return true;
  // Holds the agent at the person during the switch, so that it doesn't set off before the walk
  // animation plays.
  _agent->speed = 0;
  _agent->SetPosition(PersonNavPosition());
  return false;
}

MoveAction_PrepareNavmeshAgent::MoveAction_PrepareNavmeshAgent(float agentSpeed) : speed(agentSpeed) {}

void MoveAction_PrepareNavmeshAgent::Start() {
  _agent->SetEnabled(true);
  // SetEnabled() has moved the navigation agent to the nearest point of the navigation mesh. Move the agent back to the
  // person, so that the person walks to the mesh instead of jumping there.
  _agent->SetPosition(PersonNavPosition());
  // Drops the route of an earlier walk before the agent is released.
  _agent->ClearPath();
  _agent->stopped = false;
  _agent->speed = speed;
  // The walking step takes the agent's forward direction as its first _lastDirection, so the first
  // turn is measured from where the person really looks.
  _agent->SetForward(PersonMoveHelper::TransToNavDirection(_person->GetForwardDirection()));
}

bool MoveAction_PrepareNavmeshAgent::Update() { return true; }

// ---- Walking.

MoveAction_GoToIntermediatePoint::MoveAction_GoToIntermediatePoint(Vector3 point)
    : _target(PersonMoveHelper::TransToNavPosition(point)) {}

float MoveAction_GoToIntermediatePoint::GetCurrentSpeed() const { return _lastSpeed; }
float MoveAction_GoToIntermediatePoint::DistanceToTarget() const { return Vector3::Distance(_lastPosition, _target); }
bool MoveAction_GoToIntermediatePoint::IsReachTarget() const { return DistanceToTarget() < REACH_DISTANCE; }

void MoveAction_GoToIntermediatePoint::Start() {
  _lastDirection = _agent->Forward();
  _lastPosition = PersonNavPosition();
  _agent->SetDestination(_target);
}

bool MoveAction_GoToIntermediatePoint::Update() {
  const float seconds = Clock::Delta();
  // Both the speed and the turn rate are divided by the frame time, so a frame without time has to
  // end here.
  if (seconds == 0) return false;
  const float haste = IsAwaited(*_person) ? UnseenHaste : 1;
  _agent->speed = MoveOwner->WalkSpeed() * haste;
  // The factor is the share of the planned movement that the person makes: 1 takes all of it, 0.5
  // half, and 0 stands still. The call also updates _lastDirection, so it has to run on links as
  // well.
  std::optional<Vector3> next = Vector3::Lerp(_lastPosition, _agent->PlannedPosition(), UpdateTurnSpeedFactor(seconds));
  if (std::optional<Vector3> linkEnd = _agent->CurrentLinkEnd()) next = StepAlongLink(*linkEnd, seconds);
  // At the end of a link there is no step to make; the person stays where they are for this frame.
  if (!next) return IsReachTarget();

  if (_person->drawableObject && Differ(*next, PersonNavPosition())) _person->drawableObject->LookAt(*next);
  const float stride = Vector3::Distance(_lastPosition, *next);
  // The haste is divided out again, so the reported speed stays that of a normal walk. A stride of
  // 0.6 in 0.05 seconds with haste 12 gives 1. RecoverIfStuck reads this value, so it is set
  // first.
  _lastSpeed = stride / seconds / haste;
  SetPersonPosition(*next);
  // The count runs over the whole step, not only over still frames in a row. RecoverIfStuck is
  // first called on still frame 201, and then on each further one until the step ends.
  if (stride < MinMovement && ++_stillFrames > StillFramesLimit && RecoverIfStuck()) return true;
  return IsReachTarget();
}

float MoveAction_GoToIntermediatePoint::UpdateTurnSpeedFactor(float seconds) {
  const Vector3 forward = _agent->Forward();
  // exchange() stores the new direction and returns that of the last frame, so this is the turn
  // within one frame. Divided by the time, a turn of 9 in 0.05 seconds is looked up as 180.
  const float turned = Angle(std::exchange(_lastDirection, forward), forward);
  const float share =
      _person->RotationDampCurve.At(turned / seconds) * _person->AngleSpeedCurve.At(Angle({1, 0}, forward));
  // Above 1 the person would overshoot the planned position, and below 0 they would walk
  // backwards.
  return std::clamp(share, 0.0f, 1.0f);
}

std::optional<Vector3> MoveAction_GoToIntermediatePoint::StepAlongLink(Vector3 end, float seconds) {
  end.y += _agent->baseOffset;
  if (!Differ(_lastPosition, end)) {
    _agent->CompleteLink();
    return {};
  }
  // The agent's speed already contains the haste, so links are crossed faster too. With a
  // NavMeshMaxDistanceDelta of 4, 0.05 seconds and speed 6, the reach is 4 * 0.05 * 6 / 3 = 0.4.
  const float reach = TimeConfiguration::Instance()->NavMeshMaxDistanceDelta * seconds * _agent->speed / SPEED;
  const Vector3 way = end - _lastPosition;
  // The last step lands exactly on the end, for example 0.4, 0.4 and 0.2 on a way of 1. The next
  // call then finds no difference and completes the link.
  return way.Length() <= reach ? end : _lastPosition + way.Normalized() * reach;
}

// Changes the three positions together. If the agent weren't set back, it would get ahead of a
// person who makes only part of the planned movement.
void MoveAction_GoToIntermediatePoint::SetPersonPosition(Vector3 position) {
  _lastPosition = position;
  _person->GetTransform()->SetPosition(PersonMoveHelper::TransPosition(position));
  _agent->SetPosition(position);
}

bool MoveAction_GoToIntermediatePoint::RecoverIfStuck() {
  const PathState path = _agent->PathStatus();
  const bool isLamed = path == PathState::Complete && _lastSpeed == 0 && !IsReachTarget();  // stuck, not only slow
  if (path != PathState::Partial && path != PathState::Invalid && !isLamed) return false;
  // Comes before the recovery, because the report contains the old target and position.
  ReportStuck();
  if (path == PathState::Partial)
    SetPathTarget(*_agent->PathEnd());
  else
    SetPersonPosition(_target);
  // On a partial path the step goes on towards the new target. Otherwise the person already stands
  // on the target, and the step ends.
  return path != PathState::Partial;
}

void MoveAction_GoToIntermediatePoint::SetPathTarget(Vector3 pathEnd) {
  _target = pathEnd;
  _agent->SetDestination(pathEnd);
}

void MoveAction_GoToIntermediatePoint::ReportStuck() const {
  const std::string text = fmt::format(
      "[NavMesh] ScreenPlayName列表:{0} NavMesh卡死，目标点异常 ActionTargetPos:{1}, "
      "NavMeshPathEndPos:{2}当前NavMeshPos:{3}",
      RunningScreenplayNames(), TextOf(_target), TextOf(_agent->PathEnd().value_or(_lastPosition)),
      TextOf(_lastPosition));
  MarlowFramework::GameDebug::LogErrorWithDialog(text);
  Log::Warning(text);
}

MoveAction_GoToFinalTarget::MoveAction_GoToFinalTarget(Vector3 target) : MoveAction_GoToIntermediatePoint(target) {}

// Stricter than the intermediate check: at a distance of 0.2 an intermediate point is reached, but
// the final target isn't. The path must also be complete, so the end of a partial path isn't taken
// for the target.
bool MoveAction_GoToFinalTarget::IsReachTarget() const {
  return _agent->PathStatus() == PathState::Complete && _agent->RemainingDistance() <= ArrivalDistance &&
         DistanceToTarget() < ArrivalDistance;
}

void MoveAction_GoToFinalTarget::SetPathTarget(Vector3 pathEnd) {
  MoveAction_GoToIntermediatePoint::SetPathTarget(pathEnd);
  // The mover gets the new end as a floor position, so that it doesn't keep the old target.
  MoveOwner->UpdateTargetPathPoint(PersonMoveHelper::TransPosition(pathEnd));
}

MoveAction_GoToBackPosition::MoveAction_GoToBackPosition(Vector3 target, float offset, float startDistance)
    : MoveAction_GoToIntermediatePoint(target), backOffset(offset), startBackDistance(startDistance) {}

bool MoveAction_GoToBackPosition::Update() {
  const bool isDone = MoveAction_GoToIntermediatePoint::Update();
  // Has to follow the base Update, which sets the person's position without the offset.
  // _lastPosition doesn't get the offset, so the distance to the target isn't affected by it.
  if (_agent->RemainingDistance() < startBackDistance)
    _person->GetTransform()->SetPosition(PersonMoveHelper::TransPosition(PersonNavPosition()) +
                                         Vector3(0, 0, backOffset));
  return isDone;
}

// ---- Arriving.

MoveAction_OnReachTarget::MoveAction_OnReachTarget(Vector3 finalPosition) : _finalPosition(finalPosition) {}

float MoveAction_OnReachTarget::GetCurrentSpeed() const { return -1; }
bool MoveAction_OnReachTarget::Update() { return true; }
// Has an effect only before Start, which is where the position is used.
void MoveAction_OnReachTarget::UpdateTargetPos(Vector3 position) { _finalPosition = position; }

void MoveAction_OnReachTarget::Start() {
  // Closes the gap that is left when the walk ends up to 0.1 before the target.
  _person->GetTransform()->SetPosition(PersonMoveHelper::TransPosition(_finalPosition));
  _person->PlayAnimation("zhanli");
  if (MoveOwner->IsCurrentAction(*this)) MoveOwner->StopMove();  // an end callback may have started another walk
}
