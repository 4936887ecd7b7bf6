#pragma once
#include "home/story/actions/ScreenplayAction.h"

class FacilityModel;

/// Gives the person a set of props to hold. An empty LinkId takes the props away, and makes a carried facility visible
/// in the room again.
class ActorShowLinkObject : public ActorAction {
 public:
  std::string LinkId;
  /// If set, the person holds the model of this facility instead of the props of the set LinkId.
  std::string BindFacilityGUID;
  bool IsHideWhenScreenplayOver = false;

 protected:
  void Act(Ref<Person> person) override;
  void OnScreenplayEnd(bool isInterrupt) override;
};

class ActorHideLinkObjectWithDelay : public ScreenplayAction {
 public:
  std::string PersonId;
  float Delay = 0;
  bool IsFastFinish = false;  // hides the prop at once, without the delay

 protected:
  void Enter() override;

 private:
  void Hide();
};

/// The person walks to a facility and picks it up at the key frame "BindFacility" of the animation.
class ActorBindFacility : public ActorAction {
 public:
  /// Moves the facility to `point`. The person walks to the position from which the bone "link01" reaches that point.
  static void Play(Ref<Person> person, const std::string& animation, Ref<FacilityModel> facility, Vector3 point,
                   float bodyDegree, Callback<void()> onStart);
  /// Moves the facility to `point`, and the person to the position from which they reach it, without a walk.
  static void PlayImmediate(Ref<Person> person, const std::string& animation, Ref<FacilityModel> facility,
                            Vector3 point, float bodyDegree);

  std::string AnimationName1;
  std::string FacilityGUID;
  std::string AnimationName2;  // unused
  std::string TargetPosStr;    // empty: the facility's position
  std::string LinkObjectId;
  bool IsFastFinish = false;

 protected:
  void Act(Ref<Person> person) override;
};

/// The person puts down the facility that they carry: at the key frame "BindFacility" of the animation, or at once if
/// AnimName is empty.
class ActorUnbindFacility : public ActorAction {
 public:
  std::string AnimName;
  bool IsReverse = false;
  bool IsFastFinish = false;

 protected:
  void Act(Ref<Person> person) override;
};
