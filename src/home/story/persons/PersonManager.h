#pragma once
#include "framework/SimpleSingleton.h"
#include "home/story/persons/Person.h"

namespace Tessel::Construct {

/// Creates and pools the characters of the home scene and their props. Residents are persons that are in the home
/// without a screenplay. The lists of residents and spawn points stay stored when the scene is unloaded.
class PersonManager : public SimpleSingleton<PersonManager> {
 public:
  /// Returns the person. If they aren't in the scene, takes them from the pool or creates them. Returns null if the id
  /// is unknown.
  Ref<Person> AddPerson(const std::string& personId);
  /// Takes the person from the pool or creates them, without adding them to AllPerson.
  Ref<Person> CreatePerson(const std::string& personId);
  Ref<Person> GetPerson(const std::string& personId) const;
  bool IsPersonExist(const std::string& personId) const;
  /// Fades the person out and puts them into the pool.
  void RemovePerson(const std::string& personId);
  void RemoveOtherPerson(const std::vector<std::string>& exceptNames);
  /// Removes all persons for whom Person::IsLeaving() is true. They disappear at once.
  void RemoveLeavingPersons();
  /// Adds or removes a reason to hide all persons; see Person::SetVisible. The reason also applies to persons that are
  /// added later.
  void SetAllPersonVisible(bool pIsVisible, const std::string& reason = {});
  /// Resets all persons of the home, which interrupts all screenplays.
  void ResetAllExistingPerson();
  void UnloadAll();

  /// Sets the person's spawn point. Persons with DontDestroy keep their first spawn point.
  void SetPersonBornPos(const std::string& personId, const std::string& targetStr);
  void SetPersonBornPos(const std::string& personId, Vector3 targetPos);
  Vector3 GetBornPos(const std::string& personId) const;

  void SetPersonResident(const std::string& personId, const std::vector<std::string>& personBornPosList);
  /// The person is no longer a resident of the home: they walk to their spawn point and are removed there. If they are
  /// in a screenplay, they finish it first. `targetStr` is their new spawn point. If it is empty, they keep the old
  /// one.
  void RemovePersonResident(const std::string& personId, const std::string& targetStr);
  /// True if the person is or was a resident: a person that is in the home without a screenplay.
  bool IsResidentPerson(const std::string& personId) const;
  /// True if the person is a resident now, even if the residents are hidden.
  bool IsCurrentCanShowResidentPerson(const std::string& personId) const;
  /// Adds all residents, each at a random one of their spawn points.
  void CreateResidentPerson();
  void AddAllResidentPerson();
  /// Hides the residents of the home during a quest, or shows them again. Hiding also ends their screenplays, walks and
  /// animations.
  void SetAllResidentPersonVisible(bool pIsVisible);

  /// Attaches a prop to a bone. Returns null if the prefab is missing.
  Ref<LinkObject> ShowLinkObject(const std::string& path, Ref<Transform> transLinkTarget, bool isImmediate = false);
  /// Attaches an existing object to a bone. The caller still owns the object; it isn't pooled.
  Ref<LinkObject> ShowLinkObject(Ref<SceneObject> go, Ref<Transform> transLinkTarget);
  void HideLinkObject(Ref<LinkObject> linkObj, bool isImmediate);
  void DespawnLinkObject(Ref<LinkObject> linkObj);
  Asset<SceneObject> LoadLinkPrefab(const std::string& path);

  /// The reason to hide the residents during a quest; see Person::SetVisible. Residents with a part in the quest's
  /// scene are shown again when it begins.
  static constexpr const char* QuestReason = "a quest";
  static inline std::string ModelPrefabPrefix = "Prefab/Model";
  std::vector<Ref<Person>> AllPerson;  // persons in the scene, oldest first

 private:
  std::optional<Vector3> RandomResidentPoint(const std::string& personId) const;
  void HideResidentsForQuest();
  void ShowPersonsAfterQuest();

  ReasonsToHide _reasonsToHide;  // reasons to hide all persons
  Table<std::string, Ref<Person>> personDict;
  Table<std::string, Ref<Person>> _personPool;
  Table<std::string, Vector3> _personToBornDict;
  Table<std::string, std::vector<std::string>> _personResidentDict;
  OrderedSet<std::string> _currentResidentPersonList;
  Table<std::string, Asset<SceneObject>> _prefabDict;
};

}  // namespace Tessel::Construct

using Tessel::Construct::PersonManager;
