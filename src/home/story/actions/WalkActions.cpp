#include "home/story/actions/WalkActions.h"

#include "engine/motion/machines/ActionMachine.h"
#include "engine/world/navigation/NavAgent.h"
#include "home/scene/ConstructUtility.h"
#include "home/scene/regions/Region.h"
#include "home/story/paths/PathManager.h"
#include "home/story/persons/Person.h"
#include "home/story/persons/PersonManager.h"
#include "home/story/screenplays/ScreenplayManager.h"

namespace {

constexpr const char* TimerPrefix = "ActorSetPosition_";
constexpr float LongestWait = 1;  // maximum seconds that a person waits for a free place

/// True if the walker is near this spot, or will pass it on the rest of the walk.
bool WillPassNear(Ref<Person> walker, Vector2 spot) {
  const Vector2 from = Person::ToFloor(walker->GetTransform()->Position());
  const Vector2 way = Person::ToFloor(walker->WalkDestination()) - from;
  const float share =
      way == Vector2() ? 0 : std::clamp(Vector2::Dot(spot - from, way) / Vector2::Dot(way, way), 0.f, 1.f);
  return (from + way * share - spot).Length() < Person::BodyWidth;
}

/// Fades the person in as soon as no other person is at this place or walks through it. Waits for LongestWait at most.
Routine FadeInWhenPlaceIsFree(Ref<Person> person) {
  const float last = Clock::Time() + LongestWait;
  const auto isInTheWay = [&](Ref<Person> other) {
    return other && other != person && other->Alpha() > 0 &&
           WillPassNear(other, Person::ToFloor(person->GetTransform()->Position()));
  };
  do co_await NextFrame();  // wait first: other persons may start to walk later in this frame
  while (person && Clock::Time() < last && std::ranges::any_of(PersonManager::Instance()->AllPerson, isInTheWay));
  if (person) person->SetAlpha(person->IsVisible() ? 1 : 0, false);
}

void FadeInAt(Ref<Person> person, Vector3 position) {
  person->SetPosition(position);
  person->SetAlpha(0, true);
  person->StartRoutine(FadeInWhenPlaceIsFree(person));
}

void BroadcastToScreenplays(const std::string& eventName) {
  if (!eventName.empty() && ScreenplayManager::IsInstanceExist())
    ScreenplayManager::Instance()->BroadcastEvent(eventName);
}

}  // namespace

void ActorWalkAction::GoTo(const std::string& target, bool isImmediate, const std::string& specialAnim) {
  const Callback<void()> finish = Finisher();
  const Callback<void()> arrive = [finish, event = EventOnComplete] {
    BroadcastToScreenplays(event);
    finish();
  };
  After(TimerPrefix, Delay,
        [=, person = _person, position = ConstructUtility::TargetStrToPos(target), isRun = IsRun, speed = MoveSpeed,
         isFast = IsFastFinish] {
          if (isImmediate)
            FadeInAt(person, position);
          else
            person->GotoPosition(position, arrive, isRun, speed, specialAnim);
          if (isImmediate || isFast) finish();
        });
}

void ActorSetPosition::Act(Ref<Person>) {
  if (!TargetPosStrArray.empty()) return GoTo(RandomChoice(TargetPosStrArray), IsImmediate, SpecialAnim);
  ConstructUtility::ImportentError("没有填写目标路点信息 In ActorSetPosition");
  Finish();
}

void ActorSetPosition2::Act(Ref<Person>) { GoTo(TargetPositionStr, IsImmediate, ""); }

void ActorSetPositionQueue::Act(Ref<Person> person) {
  if (TargetPosStrArray.empty()) return WarnAndFinish("points", PersonId);
  std::vector<Vector3> points;
  for (const std::string& target : TargetPosStrArray) points.push_back(ConstructUtility::TargetStrToPos(target));
  const Callback<void()> complete = [action = Ref(this), finish = Finisher()] {
    if (!action || action->Finished()) return;
    BroadcastToScreenplays(action->EventOnComplete);
    finish();
  };
  After(TimerPrefix, Delay, [=, isRun = IsRun, speed = MoveSpeed, isFast = IsFastFinish] {
    person->GoToPathPointOneByOne(points, isRun, speed, isFast ? nullptr : complete);
    if (isFast) complete();
  });
}

void ActorSetPositionToStart::Act(Ref<Person> person) {
  const Ref<Region> region = person->GetStandRegion();
  if (!region) return WarnAndFinish("region", PersonId);
  const std::vector<Vector3> points = PathManager::Instance()->FindStartPosition(region->GUID());
  if (points.empty()) return WarnAndFinish("start points", region->GUID());
  const Vector3 here = person->GetTransform()->Position();
  const Vector3 nearest =
      std::ranges::min(points, {}, [&](Vector3 point) { return std::hypot(point.x - here.x, point.y - here.y); });
  if (IsImmediate)
    FadeInAt(person, nearest);
  else
    person->GotoPosition(nearest, Finisher());
  FinishIf(IsImmediate || IsFastFinish);
}

void ActorSetPositionX::Enter() {
  if (auto agent = (gameObject ? gameObject : Machine()->Object())->Get<NavAgent>()) agent->SetDestination(destination);
  Finish();
}

void ActorStopMove::Act(Ref<Person> person) {
  person->StopMove();
  Finish();
}

void ActorChangeAgentType::Enter() {
  if (Ref<Person> person = FindPerson(PersonID)) person->ChangePersonNavType(AgentType);
  Finish();
}
