#pragma once

namespace engine {
class ActionMachine;
}
namespace Tessel::Construct {
class Person;
}
using Tessel::Construct::Person;

/// The root of a screenplay: starts and ends its machines together, and holds the persons that they drive.
class ActorController : public Component {
 public:
  /// From the start states. Persons stay bound.
  void StartFsm(Callback<void(Ref<ActorController>, bool)> onComplete);
  /// Reports once a start: first to the manager, then to the actions.
  void EndFsm(bool isInterrupt);
  PROPERTY const Callback<void(Ref<ActorController>, bool)>& OnComplete() const { return _onComplete; }
  void SetOnComplete(Callback<void(Ref<ActorController>, bool)> onComplete);
  /// Makes him when he is missing, and cuts short the screenplay that has him. None once this one has ended.
  Ref<Person> AddPerson(const std::string& personId);

  /// To the machines, then to the listeners.
  void BroadcastEvent(const std::string& eventName);
  /// It comes once, or never when the screenplay ends first.
  void AddEventListener(const std::string& eventName, Callback<void()> listener);
  void EventTrigger(const std::string& eventName);

  // ---- For those who author screenplays.
  void RestartFsm();
  PROPERTY bool IsRestarting() const;
  void SetIsRestarting(bool isRestarting);
  bool IsPersonContain(const std::string& personId) const;
  void RemovePerson(const std::string& personId);
  void SaveScreenplay();
  void FillActorName(std::vector<std::string>& names, const std::string& defaultName) const;
  void FillMoveTarget(std::vector<std::string>& targets) const;
  void FillFacility(std::vector<std::string>& facilities) const;
  /// Every action could be read.
  bool IsInitialized() const;

  static inline std::string PrefabPath = "Assets/AssetConstruct/Resources/Screenplay";
  std::string PrefabName;
  std::vector<Ref<ActionMachine>> ActorFsmList;  // each named like its actor; empty: all on and below this object
  bool IsFsmPlaying = false;
  bool IsInterruptAvailable = false;  // without it no end is reported as an interruption
  /// By then the manager has destroyed the screenplay, so the controller reads as none; its key still tells it.
  Listeners<void(bool, Ref<ActorController>)> OnActionComplete;
  /// It is destroyed without having ended, as when the home is left.
  Listeners<void()> OnAbandoned;

 protected:
  void OnWake() override;
  void OnDestroyed() override;

 private:
  bool IsRunning() const;
  void ReleasePersons();

  Callback<void(Ref<ActorController>, bool)> _onComplete;
  std::vector<Ref<Person>> _personList;
  Table<std::string, std::vector<Callback<void()>>> _eventListenerDict;
  bool _isRestarting = false;
  bool _isEnding = false;
};
