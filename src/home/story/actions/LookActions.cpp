#include "home/story/actions/LookActions.h"

#include "home/scene/facilities/FacilityBase.h"
#include "home/story/drawables/DrawableObject.h"
#include "home/story/persons/Person.h"

namespace {

constexpr const char *TurnLeft = "zuozhuan_blend", *TurnRight = "youzhuan_blend";
constexpr float DefaultCameraLookSeconds = 2;  // seconds of a look at the camera if Duration isn't set

/// Calls `finish` when the current turn animation ends, or at once if the person isn't turning.
void WhenTurned(Ref<Person> person, Callback<void()> finish) {
  const std::string playing = person->CurrentAnimation();
  if (playing.find(TurnLeft) == playing.npos && playing.find(TurnRight) == playing.npos) return finish();
  person->SetAnimationEndCallBack(playing, [finish](const std::string&) { finish(); });
}

/// Calls `finish` when a turn animation ends. Waits for a turn to the left or to the right, because the turn may still
/// be queued and its direction isn't known yet.
void WhenEitherTurnEnds(Ref<Person> person, const std::string& suffix, Callback<void()> finish) {
  const bool turns = std::ranges::any_of(std::array{TurnLeft, TurnRight}, [&](const std::string& turn) {
    return person->WillAnimationEnd(turn + suffix);
  });
  if (!turns || !person->drawableObject || !person->drawableObject->IsUseAnimationFace) return finish();
  const auto onEnd = [=](const std::string&) {
    for (const char* turn : {TurnLeft, TurnRight}) person->RemoveAnimationEndCallBack(turn + suffix);
    finish();
  };
  for (const char* turn : {TurnLeft, TurnRight}) person->SetAnimationEndCallBack(turn + suffix, onEnd);
}

}  // namespace

void ActorLookAtDegree::Act(Ref<Person> person) {
  After("ActorLookAtDegree_", Delay,
        [person, degree = Degree, isHead = IsHead, isImmediate = IsImmediate, isAnimated = IsUseAnimation,
         suffix = ExtraAnimSuffix, waits = WaitsForAnimation(), finish = Finisher()] {
          if (isHead)
            person->SetHeadDegree(degree, isImmediate);
          else
            person->SetBodyDegree(degree, isImmediate, isAnimated, suffix);
          if (waits) WhenEitherTurnEnds(person, suffix, finish);
        });
  FinishIf(!WaitsForAnimation());
}

void ActorLookAtDegree::Exit() {
  if (IsHead && _person) _person->StopLook(false);
  ActorLookAction::Exit();
}

void ActorLookAtFacility::Act(Ref<Person> person) {
  if (Ref<FacilityBase> facility = EnsureFacility(FacilityGUID))
    After("ActorLookAtFacility_", Delay,
          [person, facility, isHead = IsHead, follows = IsContinous, isImmediate = IsImmediate,
           isAnimated = IsUseAnimation] {
            if (!facility) return;
            if (!isHead)
              person->LookAt(facility->CenterWorldPos(), isImmediate, isAnimated);
            else if (follows)
              person->HeadLookAt(Ref<ILookAtTarget>(facility), isImmediate);
            else
              person->HeadLookAt(facility->CenterWorldPos(), isImmediate);
          });
  if (!WaitsForAnimation()) return Finish();
  WhenTurned(person, Finisher());
}

void ActorLookAtFacility::Exit() {
  if (IsHead && _person) _person->StopLook(false);
  ActorLookAction::Exit();
}

void ActorLookAtPerson::Act(Ref<Person> person) {
  const Ref<Person> target = FindPerson(PersonName);
  if (!target) return WarnAndFinish("target", PersonName);
  After("ActorLookAtPerson_", Delay,
        [action = Ref(this), person, target, isHead = IsHead, follows = IsContinous, isImmediate = IsImmediate,
         isAnimated = IsUseAnimation, finish = Finisher()] {
          if (!target) return finish();
          if (isHead && follows) {
            // Don't follow the target if the screenplay was destroyed, because nothing would ever stop the following.
            if (!action || !action->Controller()) return;
            person->HeadLookAt(Ref<ILookAtTarget>(target), isImmediate);
            action->WatchScreenplayEnd();
          } else if (isHead) {
            person->HeadLookAt(target->GetTransform()->Position(), isImmediate);
          } else if (follows) {
            person->LookAt(Ref<ILookAtTarget>(target), isImmediate);
          } else {
            person->LookAt(target->GetTransform()->Position(), isImmediate, isAnimated);
          }
          WhenTurned(person, finish);
        });
  FinishIf(!WaitsForAnimation());
}

void ActorLookAtPerson::OnScreenplayEnd(bool) {
  if (_person) _person->StopLook(false);
}

void ActorLookAtCamera::Act(Ref<Person> person) {
  if (Duration <= 0) Duration = DefaultCameraLookSeconds;
  person->LookAtCamera(Duration, Finisher());
  FinishIf(IsFastFinish);
}

void ActorStopLook::Act(Ref<Person> person) {
  person->StopLook(IsImmediate);
  Finish();
}
