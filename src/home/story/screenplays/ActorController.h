#pragma once

namespace engine {
class ActionMachine;
}
namespace Tessel::Construct {
class Person;
}
using Tessel::Construct::Person;

/// The root component of a screenplay. Starts and stops its state machines together, and reserves the persons that act
/// in it: a person belongs to one screenplay at a time.
class ActorController : public Component {
 public:
  /// Starts all state machines from their start states. Persons that already belong to this screenplay stay in it.
  /// `onComplete` gets true if the screenplay was interrupted.
  void StartFsm(Callback<void(Ref<ActorController>, bool)> onComplete);
  /// Stops the state machines and releases the persons. Then calls the completion callback, and after it the listeners
  /// of OnActionComplete. Each of them is called once per start.
  void EndFsm(bool isInterrupt);
  PROPERTY const Callback<void(Ref<ActorController>, bool)>& OnComplete() const { return _onComplete; }
  void SetOnComplete(Callback<void(Ref<ActorController>, bool)> onComplete);
  /// Returns the person and reserves them for this screenplay. Creates the person if necessary, and interrupts another
  /// screenplay that they act in. Returns null if the id is unknown or this screenplay is ending.
  Ref<Person> AddPerson(const std::string& personId);

  /// Sends the event first to the state machines, then to the listeners.
  void BroadcastEvent(const std::string& eventName);
  /// The listener is called once, at the next event with this name. It is never called if the screenplay ends first.
  void AddEventListener(const std::string& eventName, Callback<void()> listener);
  /// Only calls the listeners. The state machines don't get the event.
  void EventTrigger(const std::string& eventName);

  // ---- For editing screenplays.
  void RestartFsm();
  PROPERTY bool IsRestarting() const;
  void SetIsRestarting(bool isRestarting);
  bool IsPersonContain(const std::string& personId) const;
  /// Removes the person's state machine from the screenplay. The person stays in the home.
  void RemovePerson(const std::string& personId);
  /// Saves nothing: only gives the object the name of its prefab.
  void SaveScreenplay();
  /// Adds each person that the actions name, but only once. An action without a person counts as `defaultName`.
  void FillActorName(std::vector<std::string>& names, const std::string& defaultName) const;
  void FillMoveTarget(std::vector<std::string>& targets) const;
  void FillFacility(std::vector<std::string>& facilities) const;
  /// True if all actions were loaded without errors.
  bool IsInitialized() const;

  static inline std::string PrefabPath = "Assets/AssetConstruct/Resources/Screenplay";
  std::string PrefabName;
  /// The state machines: one for each actor, named like the person. If the list is empty, OnWake() fills it with all
  /// state machines on and below this object.
  std::vector<Ref<ActionMachine>> ActorFsmList;
  bool IsFsmPlaying = false;
  /// If false, an interrupted screenplay is reported to callbacks as one that has ended normally.
  bool IsInterruptAvailable = false;
  /// Raised after the end of the screenplay; the first argument tells whether it was interrupted. The manager has
  /// usually destroyed the screenplay by then, so the second argument is a null reference.
  Listeners<void(bool, Ref<ActorController>)> OnActionComplete;
  /// Raised if the screenplay is destroyed while it is still running, for example because the player leaves the home
  /// scene.
  Listeners<void()> OnAbandoned;

 protected:
  void OnWake() override;
  void OnDestroyed() override;

 private:
  bool IsScreenplayRunning() const;
  void ReleasePersons();

  Callback<void(Ref<ActorController>, bool)> _onComplete;
  std::vector<Ref<Person>> _personList;
  Table<std::string, std::vector<Callback<void()>>> _eventListenerDict;
  bool _isRestarting = false;
  bool _isEnding = false;
};
