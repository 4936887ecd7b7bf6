#pragma once
#include "home/story/actions/ScreenplayAction.h"

/// Stops him and plays one of the animations, by chance. One that loops has finished when it starts.
class ActorPlayAnimation : public ActorAction {
 public:
  float Delay = 0;
  std::vector<std::string> AnimNameArray;
  bool IsReverse = false;
  bool IsFastFinish = false;

 protected:
  void Act(Ref<Person> person) override;
  bool Binds() const override { return false; }
};

class ActorPlayAnimationQueue : public ActorAction {
 public:
  float Delay = 0;
  std::vector<std::string> AnimNameArray;
  bool IsFastFinish = false;

 protected:
  void Act(Ref<Person> person) override;
  bool Binds() const override { return false; }
};

/// Two persons meet: the second stands on the bone "link01" of the first one's animation.
class ActorPairAction : public ActorAction {
 public:
  /// Both walk there, and start when the later one arrives. Place and angle are those of the first, or of the second.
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
  virtual void Meet(Ref<Person> person1, Ref<Person> person2, Vector3 target) = 0;
  static void ReleasePartnerAtEndOf(Ref<Person> person, const std::string& animation, Callback<void()> then);
};

class ActorPlayAnimationDuel : public ActorPairAction {
 public:
  /// The first one lets go of the other when his animation ends.
  static void Play(Ref<Person> person1, const std::string& animation1, Ref<Person> person2,
                   const std::string& animation2, Vector3 target, float bodyDegree, bool isPositionForPerson2,
                   Callback<void()> onStart);

 protected:
  void Meet(Ref<Person> person1, Ref<Person> person2, Vector3 target) override;
};

/// The keys of the first one's animation start that of the second, and hand over what he holds.
class ActorPassLinkObject : public ActorPairAction {
 public:
  bool IsHideWhenScreenplayOver = false;

 protected:
  void Meet(Ref<Person> person1, Ref<Person> person2, Vector3 target) override;
  void OnScreenplayEnd(bool) override;

 private:
  Ref<Person> _taker;
  std::string _linkId;
};
