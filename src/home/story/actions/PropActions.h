#pragma once
#include "home/story/actions/ScreenplayAction.h"

class FacilityModel;

/// Without a LinkId it takes away what he holds, and a facility that he carries stands again.
class ActorShowLinkObject : public ActorAction {
 public:
  std::string LinkId;
  std::string BindFacilityGUID;  // a model that he holds in place of the set's own props
  bool IsHideWhenScreenplayOver = false;

 protected:
  void Act(Ref<Person> person) override;
  void OnScreenplayEnd(bool isInterrupt) override;
};

class ActorHideLinkObjectWithDelay : public ScreenplayAction {
 public:
  std::string PersonId;
  float Delay = 0;
  bool IsFastFinish = false;  // without the delay

 protected:
  void Enter() override;

 private:
  void Hide();
};

/// He walks up to a model facility and takes it at the key "BindFacility" of the animation.
class ActorBindFacility : public ActorAction {
 public:
  /// The facility moves to the point, and he goes where his "link01" meets it.
  static void Play(Ref<Person> person, const std::string& animation, Ref<FacilityModel> facility, Vector3 point,
                   float bodyDegree, Callback<void()> onStart);
  static void PlayImmediate(Ref<Person> person, const std::string& animation, Ref<FacilityModel> facility,
                            Vector3 point, float bodyDegree);

  std::string AnimationName1;
  std::string FacilityGUID;
  std::string AnimationName2;  // unused
  std::string TargetPosStr;    // empty: where the facility stands
  std::string LinkObjectId;
  bool IsFastFinish = false;

 protected:
  void Act(Ref<Person> person) override;
};

/// He puts down the facility that he carries: at the key "BindFacility" of the animation, or at once without one.
class ActorUnbindFacility : public ActorAction {
 public:
  std::string AnimName;
  bool IsReverse = false;
  bool IsFastFinish = false;

 protected:
  void Act(Ref<Person> person) override;
};
