#pragma once
#include "home/story/actions/ScreenplayAction.h"

/// Stops the person and plays one of the animations, chosen at random. Finishes when the animation ends, or at once if
/// it loops.
class ActorPlayAnimation : public ActorAction {
 public:
  float Delay = 0;
  std::vector<std::string> AnimNameArray;
  bool IsReverse = false;
  bool IsFastFinish = false;

 protected:
  void Act(Ref<Person> person) override;
  bool ReservesPerson() const override { return false; }
};

class ActorPlayAnimationQueue : public ActorAction {
 public:
  float Delay = 0;
  std::vector<std::string> AnimNameArray;
  bool IsFastFinish = false;

 protected:
  void Act(Ref<Person> person) override;
  bool ReservesPerson() const override { return false; }
};

/// Two persons meet and play animations together. The bone "link01" in the first person's animation marks the place of
/// the second person.
class ActorPairAction : public ActorAction {
 public:
  /// Both persons walk to their places, and the animations start when both have arrived. `target` and `bodyDegree` are
  /// the position and direction of the second person if `isPositionForPerson2` is true, otherwise of the first.
  static void Play(Ref<Person> person1, const std::string& animation1, Ref<Person> person2,
                   const std::string& animation2, Vector3 target, float bodyDegree, bool isPositionForPerson2,
                   Callback<void()> onStart);
  static void PlayImmediate(Ref<Person> person1, const std::string& animation1, Ref<Person> person2,
                            const std::string& animation2, Vector3 target, float bodyDegree, bool isPositionForPerson2);

  std::string AnimationName1;
  std::string PersonId2;
  std::string AnimationName2;
  std::string TargetPosStr;
  bool IsPositionForPerson2 = false;
  float BodyDegree = 0;
  bool IsFastFinish = false;

 protected:
  void Enter() override;
  void Act(Ref<Person> person) override;
  virtual void MeetAndPlay(Ref<Person> person1, Ref<Person> person2, Vector3 target) = 0;
  static void ReleasePartnerAtEndOf(Ref<Person> person, const std::string& animation, Callback<void()> then);
};

class ActorPlayAnimationDuel : public ActorPairAction {
 public:
  /// Plays the animations like ActorPairAction::Play(), and calls ReleaseInteractionTarget() on the first person when
  /// their animation ends.
  static void Play(Ref<Person> person1, const std::string& animation1, Ref<Person> person2,
                   const std::string& animation2, Vector3 target, float bodyDegree, bool isPositionForPerson2,
                   Callback<void()> onStart);

 protected:
  void MeetAndPlay(Ref<Person> person1, Ref<Person> person2, Vector3 target) override;
};

/// The first person gives a prop to the second. Key frames of the first person's animation start the second person's
/// animation and move the prop.
class ActorPassLinkObject : public ActorPairAction {
 public:
  bool IsHideWhenScreenplayOver = false;

 protected:
  void MeetAndPlay(Ref<Person> person1, Ref<Person> person2, Vector3 target) override;
  void OnScreenplayEnd(bool) override;

 private:
  Ref<Person> _receiver;
  std::string _linkId;
};
