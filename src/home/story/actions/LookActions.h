#pragma once
#include "home/story/actions/ScreenplayAction.h"

/// What the turns of head and body share. Only one with IsUseAnimation waits for its end.
class ActorLookAction : public ActorAction {
 public:
  float Delay = 0;
  bool IsHead = false;
  bool IsImmediate = false;
  bool IsUseAnimation = true;
  bool IsFastFinish = false;

 protected:
  bool Waits() const { return IsUseAnimation && !IsFastFinish; }
};

/// A turned head turns back when the state is left.
class ActorLookAtDegree : public ActorLookAction {
 public:
  float Degree = 0;
  std::string ExtraAnimSuffix;  // of the turn's animation

 protected:
  void Act(Ref<Person> person) override;
  void Exit() override;
};

/// A turned head turns back when the state is left.
class ActorLookAtFacility : public ActorLookAction {
 public:
  ActorLookAtFacility() { IsUseAnimation = false; }

  std::string FacilityGUID;
  bool IsContinous = false;  // for the head only

 protected:
  void Act(Ref<Person> person) override;
  void Exit() override;
};

/// A head that follows does so until the screenplay ends, a body until it is told otherwise.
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
  float Duration = 0;  // 0: two seconds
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
