#pragma once
#include "home/story/actions/ScreenplayAction.h"

/// Base class of actions that turn a person's head or body. Only waits for the end of the turn if IsUseAnimation is set
/// and IsFastFinish isn't.
class ActorLookAction : public ActorAction {
 public:
  float Delay = 0;
  bool IsHead = false;
  bool IsImmediate = false;
  bool IsUseAnimation = true;
  bool IsFastFinish = false;

 protected:
  bool WaitsForAnimation() const { return IsUseAnimation && !IsFastFinish; }
};

/// Turns the head or the body to a given angle. The head turns back when the state machine leaves the action's state.
class ActorLookAtDegree : public ActorLookAction {
 public:
  float Degree = 0;
  std::string ExtraAnimSuffix;  // added to the name of the turn animation

 protected:
  void Act(Ref<Person> person) override;
  void Exit() override;
};

/// Turns the head or the body towards a facility. The head turns back when the state machine leaves the action's state.
class ActorLookAtFacility : public ActorLookAction {
 public:
  ActorLookAtFacility() { IsUseAnimation = false; }

  std::string FacilityGUID;
  bool IsContinous = false;  // the head follows the facility; no effect on the body

 protected:
  void Act(Ref<Person> person) override;
  void Exit() override;
};

/// Turns the head or the body towards another person. With IsContinous, the head follows that person until the
/// screenplay ends, and the body until an ActorStopLook.
class ActorLookAtPerson : public ActorLookAction {
 public:
  std::string PersonName;
  bool IsContinous = false;

 protected:
  void Act(Ref<Person> person) override;
  void OnScreenplayEnd(bool isInterrupt) override;
};

class ActorLookAtCamera : public ActorAction {
 public:
  float Duration = 0;  // seconds; 0 means two seconds
  bool IsFastFinish = false;

 protected:
  void Act(Ref<Person> person) override;
};

class ActorStopLook : public ActorAction {
 public:
  bool IsImmediate = false;

 protected:
  void Act(Ref<Person> person) override;
};
