#include "home/story/actions/AnimationActions.h"

#include "home/scene/ConstructUtility.h"
#include "home/story/actions/LinkPlacement.h"
#include "home/story/persons/Person.h"

namespace {

constexpr const char* TimerPrefix = "ActorPlayAnimation_";

LinkPlacement MeetingPlacement(Ref<Person> first, const std::string& animation, Vector3 target, float degree,
                               bool isForSecond) {
  return (isForSecond ? LinkPlacement::LinkedAt : LinkPlacement::StandingAt)(first, animation, target, degree);
}

}  // namespace

void ActorPlayAnimation::Act(Ref<Person> person) {
  if (AnimNameArray.empty()) return Finish();
  After(TimerPrefix, Delay,
        [person, animation = RandomChoice(AnimNameArray), isReverse = IsReverse, finish = Finisher()] {
          person->StopMove();
          if (isReverse)
            person->PlayReverseAnimation(animation);
          else
            person->PlayAnimation(animation);
          WhenAnimationEnds(person, animation, finish);
        });
  FinishIf(IsFastFinish);
}

void ActorPlayAnimationQueue::Act(Ref<Person> person) {
  if (AnimNameArray.empty()) return Finish();
  After(TimerPrefix, Delay, [person, animations = AnimNameArray, finish = Finisher()] {
    // Drop all animations after the first one that loops, because they would never play. A loop has no end, so the
    // action finishes when the loop starts.
    const auto loop = std::ranges::find_if(animations, [&](const std::string& name) {
      const auto data = person->GetAnimationData(name);
      return data && data->IsLoop;
    });
    person->PlayAnimation(std::vector(animations.begin(), loop == animations.end() ? loop : std::next(loop)));
    if (loop == animations.begin()) return finish();
    WhenAnimationEnds(person, *std::prev(loop), finish);
  });
  FinishIf(IsFastFinish);
}

// ---- Actions of two persons.

void ActorPairAction::Play(Ref<Person> person1, const std::string& animation1, Ref<Person> person2,
                           const std::string& animation2, Vector3 target, float bodyDegree, bool isPositionForPerson2,
                           Callback<void()> onStart) {
  target.z = person1->GetTransform()->Position().z;
  const LinkPlacement place = MeetingPlacement(person1, animation1, target, bodyDegree, isPositionForPerson2);
  const auto arrived = std::make_shared<int>(0);
  auto walk = [&](Ref<Person> walker, Vector3 to, float degree) {
    walker->GotoPosition(to, [=] {
      walker->SetBodyDegree(degree, false, false);
      if (++*arrived < 2 || !person1 || !person2) return;
      person1->SetInteractionTarget(person2, place.link);
      person1->PlayAnimation(animation1);
      person2->PlayAnimation(animation2);
      onStart();
    });
  };
  walk(person1, place.stand, place.standDegree);
  walk(person2, place.link, place.linkDegree);
}

void ActorPairAction::PlayImmediate(Ref<Person> person1, const std::string& animation1, Ref<Person> person2,
                                    const std::string& animation2, Vector3 target, float bodyDegree,
                                    bool isPositionForPerson2) {
  const LinkPlacement place = MeetingPlacement(person1, animation1, target, bodyDegree, isPositionForPerson2);
  person1->SetPosition(place.stand);
  person1->PlayAnimation(animation1);
  person1->SetBodyDegree(place.standDegree, true, false);
  person1->SetInteractionTarget(person2, place.link);
  person2->SetBodyDegree(place.linkDegree, true, false);
  person2->PlayAnimation(animation2);
  ReleasePartnerAtEndOf(person1, animation1, {});
}

void ActorPairAction::ReleasePartnerAtEndOf(Ref<Person> person, const std::string& animation, Callback<void()> then) {
  WhenAnimationEnds(person, animation, [person, then] {
    person->ReleaseInteractionTarget();
    then();
  });
}

void ActorPairAction::Enter() {
  if (PersonId2.empty() || PersonId2 != PersonId) return ActorAction::Enter();
  Log::Warning("交互动作的两个演员不能是同一人");
  Finish();
}

void ActorPairAction::Act(Ref<Person> person) {
  const Ref<Person> partner = Controller()->AddPerson(PersonId2);
  if (!partner || partner == person) return WarnAndFinish("partner", PersonId2);
  MeetAndPlay(person, partner, ConstructUtility::TargetStrToPos(TargetPosStr));
  FinishIf(IsFastFinish);
}

void ActorPlayAnimationDuel::Play(Ref<Person> person1, const std::string& animation1, Ref<Person> person2,
                                  const std::string& animation2, Vector3 target, float bodyDegree,
                                  bool isPositionForPerson2, Callback<void()> onStart) {
  ActorPairAction::Play(person1, animation1, person2, animation2, target, bodyDegree, isPositionForPerson2, [=] {
    onStart();
    ReleasePartnerAtEndOf(person1, animation1, {});
  });
}

void ActorPlayAnimationDuel::MeetAndPlay(Ref<Person> person1, Ref<Person> person2, Vector3 target) {
  ActorPairAction::Play(person1, AnimationName1, person2, AnimationName2, target, BodyDegree, IsPositionForPerson2,
                        [person1, animation = AnimationName1, finish = Finisher()] {
                          ReleasePartnerAtEndOf(person1, animation, finish);
                        });
}

/// Adds the key frame listeners when the animation starts, not before. If the walk is interrupted, no listener is left
/// that a later animation could trigger.
void ActorPassLinkObject::MeetAndPlay(Ref<Person> person1, Ref<Person> person2, Vector3 target) {
  _receiver = person2;
  _linkId = person1->CurrentLinkId();
  if (IsHideWhenScreenplayOver) WatchScreenplayEnd();
  Play(person1, AnimationName1, person2, "zhanli", target, BodyDegree, IsPositionForPerson2,
       [person1, person2, giving = AnimationName1, taking = AnimationName2, finish = Finisher()] {
         person1->AddKeyFrameEvent("TriggerRecieveAnimation", [=](auto) {
           if (person2) person2->PlayAnimation(taking);
         });
         person1->AddKeyFrameEvent("PassLinkObject", [=](auto) {
           const std::string held = person1->CurrentLinkId();
           person1->HideLinkObject(true);
           if (person2 && !held.empty()) person2->ShowLinkObject(held, true);
         });
         ReleasePartnerAtEndOf(person1, giving, finish);
       });
}

void ActorPassLinkObject::OnScreenplayEnd(bool) {
  // Take the prop from both persons. If the first person still had the prop, the animation would pass it on later.
  for (Ref<Person> holder : {_person, _receiver})
    if (holder) holder->HideLinkObject(_linkId);
}
