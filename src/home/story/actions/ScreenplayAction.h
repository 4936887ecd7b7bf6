// What the actions of screenplays share. Places are target strings (ConstructUtility::TargetStrToPos), facilities go by
// their full GUID, and IsFastFinish ends an action when its work has begun instead of when it is done.
#pragma once
#include "engine/motion/machines/Action.h"
#include "home/story/screenplays/ActorController.h"

class FacilityBase;

class ScreenplayAction : public Action {
 public:
  Ref<SceneObject> gameObject;  // that carries the controller; none: the machine's own, or the next above it

 protected:
  Ref<ActorController> Controller();
  std::string ScreenplayName();
  /// Once, at the next broadcast of that name in this screenplay.
  void Listen(const std::string& eventName, Callback<void()> listener);
  /// Has OnScreenplayEnd called, once however often it is asked for.
  void WatchEnd();
  void UnwatchEnd();
  virtual void OnScreenplayEnd(bool) {}

  void FinishIf(bool isDone);
  /// Warns of what it lacks, and finishes.
  void GiveUp(std::string_view lacking, const std::string& name);
  /// None for an empty name too.
  static Ref<FacilityBase> FacilityOf(const std::string& fullGUID);
  /// One who exists already.
  static Ref<Person> PersonOf(const std::string& personId);
  /// Makes him when he is missing; an empty name means the main actor. When that fails the action has given up.
  Ref<Person> Cast(const std::string& personId, bool binds = true);
  static const std::string& OneOf(const std::vector<std::string>& choices) {
    return choices.at(Random::Int(static_cast<int>(choices.size())));
  }

 private:
  void HearEnd(bool isInterrupt, Ref<ActorController> controller);

  Ref<ActorController> _controller;
};

/// With an EventTrigger it finishes at once, and does its work when that event comes, in whatever state.
class TriggeredAction : public ScreenplayAction {
 public:
  std::string EventTrigger;

 protected:
  void Enter() override;
  virtual void DoAction() = 0;
};

/// Drives a person. Work that it has put off carries its own values, for it may outlive the screenplay.
class ActorAction : public TriggeredAction {
 public:
  std::string PersonId;  // empty: the main actor

 protected:
  void DoAction() override;
  void Exit() override;
  virtual void Act(Ref<Person> person) = 0;
  /// Whether the person becomes this screenplay's.
  virtual bool Binds() const { return true; }
  /// At once without a delay. Leaving the state before the time drops it.
  void After(const char* timerPrefix, float delay, Callback<void()> work);
  /// At once when it loops, for then it has no end, and when something else has already taken its place.
  static void AtEndOf(Ref<Person> person, const std::string& animation, Callback<void()> then);

  Ref<Person> _person;

 private:
  std::string _timerName;
};
