#pragma once
#include "framework/SimpleSingleton.h"
#include "home/story/persons/Person.h"

namespace Tessel::Construct {

/// Makes, keeps and pools the characters of the home and their props. Born points and residents outlast the scene.
class PersonManager : public SimpleSingleton<PersonManager> {
 public:
  /// The live one, else one from the pool, else a new one; none for an unknown identifier.
  Ref<Person> AddPerson(const std::string& personId);
  /// He is not live yet.
  Ref<Person> CreatePerson(const std::string& personId);
  Ref<Person> GetPerson(const std::string& personId) const;
  bool IsPersonExist(const std::string& personId) const;
  /// He fades out and waits in the pool.
  void RemovePerson(const std::string& personId);
  void RemoveOtherPerson(const std::vector<std::string>& exceptNames);
  /// Who comes meanwhile begins hidden.
  /// As Person::SetVisible; it holds for those who come meanwhile, too.
  void SetAllPersonVisible(bool pIsVisible, const std::string& reason = {});
  void ResetAllExistingPerson();
  void UnloadAll();

  /// Who never walks home keeps his first point.
  void SetPersonBornPos(const std::string& personId, const std::string& targetStr);
  void SetPersonBornPos(const std::string& personId, Vector3 targetPos);
  Vector3 GetBornPos(const std::string& personId) const;

  void SetPersonResident(const std::string& personId, const std::vector<std::string>& personBornPosList);
  /// He walks to the target, or home without one, and vanishes there.
  void RemovePersonResident(const std::string& personId, const std::string& targetStr);
  /// Now or ever before.
  bool IsResidentPerson(const std::string& personId) const;
  bool IsCurrentCanShowResidentPerson(const std::string& personId) const;
  void CreateResidentPerson();
  void AddAllResidentPerson();
  /// For a quest: they drop what they do, and are at rest when they come back.
  void SetAllResidentPersonVisible(bool pIsVisible);

  /// None when the template is missing.
  Ref<LinkObject> ShowLinkObject(const std::string& path, Ref<Transform> transLinkTarget, bool isImmediate = false);
  /// An object that stays its owner's.
  Ref<LinkObject> ShowLinkObject(Ref<SceneObject> go, Ref<Transform> transLinkTarget);
  void HideLinkObject(Ref<LinkObject> linkObj, bool isImmediate);
  void DespawnLinkObject(Ref<LinkObject> linkObj);
  Asset<SceneObject> LoadLinkPrefab(const std::string& path);

  static inline std::string ModelPrefabPrefix = "Prefab/Model";
  std::vector<Ref<Person>> AllPerson;  // the live ones, oldest first

 private:
  std::optional<Vector3> RandomResidentPoint(const std::string& personId) const;
  void HideResidents();
  void ShowResidents();

  ReasonsToHide _reasonsToHide;  // all of them
  Table<std::string, Ref<Person>> personDict;
  Table<std::string, Ref<Person>> _personPool;
  Table<std::string, Vector3> _personToBornDict;
  Table<std::string, std::vector<std::string>> _personResidentDict;
  OrderedSet<std::string> _currentResidentPersonList;
  Table<std::string, Asset<SceneObject>> _prefabDict;
};

}  // namespace Tessel::Construct

using Tessel::Construct::PersonManager;
