// Base classes of the actions in screenplays. Fields of the actions: positions are target strings (see
// ConstructUtility::TargetStrToPos), facilities are given by their full GUID. With IsFastFinish, an action finishes
// when its work starts, not when it ends.
#pragma once
#include "engine/motion/machines/Action.h"
#include "home/story/screenplays/ActorController.h"

class FacilityBase;

class ScreenplayAction : public Action {
 public:
  /// Where to look for the ActorController: on this object, then on its parents. Null: the state machine's object.
  Ref<SceneObject> gameObject;

 protected:
  Ref<ActorController> Controller();
  std::string ScreenplayName();
  /// Calls the listener once, at this screenplay's next event with this name.
  void ListenOnce(const std::string& eventName, Callback<void()> listener);
  /// After this call, OnScreenplayEnd() is called when the screenplay ends. More calls have no effect.
  void WatchScreenplayEnd();
  void UnwatchScreenplayEnd();
  virtual void OnScreenplayEnd(bool) {}

  void FinishIf(bool isDone);
  /// Logs a warning about what is missing, and finishes the action.
  void WarnAndFinish(std::string_view lacking, const std::string& name);
  /// Returns the facility, and creates it if necessary. Returns null if the GUID is empty or unknown.
  static Ref<FacilityBase> EnsureFacility(const std::string& fullGUID);
  /// Returns the person, or null if they aren't in the scene.
  static Ref<Person> FindPerson(const std::string& personId);
  /// Returns the person, and adds them to the scene if necessary. An empty id means the main actor. If this fails,
  /// finishes the action and returns null.
  Ref<Person> AddPersonOrFinish(const std::string& personId, bool reserves = true);
  static const std::string& RandomChoice(const std::vector<std::string>& choices) {
    return choices.at(Random::Int(static_cast<int>(choices.size())));
  }

 private:
  void OnControllerComplete(bool isInterrupt, Ref<ActorController> controller);

  Ref<ActorController> _controller;
};

/// If EventTrigger is set, the action finishes at once, and does its work later, when the event comes. The state
/// machine may be in another state then.
class TriggeredAction : public ScreenplayAction {
 public:
  std::string EventTrigger;

 protected:
  void Enter() override;
  virtual void DoAction() = 0;
};

/// Base class of actions that control a person. Delayed work must copy the values that it needs, because the action may
/// be destroyed before the work runs.
class ActorAction : public TriggeredAction {
 public:
  std::string PersonId;  // empty: the main actor

 protected:
  void DoAction() override;
  void Exit() override;
  virtual void Act(Ref<Person> person) = 0;
  /// True if the action reserves the person for its screenplay; see ActorController::AddPerson.
  virtual bool ReservesPerson() const { return true; }
  /// Calls `work` after the delay, or at once if the delay is 0. Leaving the action's state cancels the call.
  void After(const char* timerPrefix, float delay, Callback<void()> work);
  /// Calls `then` when the animation ends. Calls it at once if that end will never come, because the animation loops or
  /// has already been replaced.
  static void WhenAnimationEnds(Ref<Person> person, const std::string& animation, Callback<void()> then);

  Ref<Person> _person;

 private:
  std::string _timerName;
};
