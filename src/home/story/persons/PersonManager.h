#pragma once
#include "framework/Singleton.h"
#include "home/story/persons/Person.h"

// TODO: makes and keeps the characters of the home. So far they have no bodies.
class PersonManager : public MarlowFramework::Singleton<PersonManager> {
 public:
  Ref<Person> AddPerson(const std::string& personId) {
    Ref<SceneObject> known = Object()->Child(personId);
    return (known ? known : SceneObject::Make(personId, Object()))->Ensure<Person>();
  }
  Ref<Person> GetPerson(const std::string& personId) const {
    Ref<SceneObject> known = Object()->Child(personId);
    return known ? known->Get<Person>() : nullptr;
  }
  void SetPersonBornPos(const std::string&, const std::string&) {}
  void SetPersonResident(const std::string&, const std::vector<std::string>&) {}
  void RemovePersonResident(const std::string&, const std::string&) {}
  void SetAllResidentPersonVisible(bool) {}
  void CreateResidentPerson() {}
  void RemoveOtherPerson(const std::vector<std::string>&) {}
  void ResetAllExistingPerson() {}
  void SetAllPersonVisible(bool) {}
  void DespawnLinkObject(Ref<LinkObject> linkObj);
  void UnloadAll() {}
};
