#pragma once
#include "framework/collections/SerializableDictionary.h"

class CompactParticleSystem_ConfigBase;

/// Builds the particle system of its object from records, where the device can afford it.
class CompactParticleSystem : public Component {
 public:
  void Init();
  bool IsLegalToPlay() const;

  std::vector<Ref<CompactParticleSystem_ConfigBase>> configs;  // at most one of each class
  bool IsImportant = true;                                     // built on every device

 protected:
  void OnWake() override;
};

struct ListWrapper {
  std::vector<Ref<CompactParticleSystem_ConfigBase>> myList;
};
using DictionaryOfStringAndListConfig = SerializableDictionary<std::string, ListWrapper>;
using DictionaryOfStringAndVector3 = SerializableDictionary<std::string, Vector3>;

/// Lets one pooled object serve several effects: by the effect's name it exchanges records of the system beside it.
class CompactParticleSystemTemplate : public Component {
 public:
  /// An unknown name changes nothing. A known one without a place or turn of its own gets the template's.
  void Init(const std::string& effectName);
  static void InitParticleConfig(Ref<SceneObject> object, const std::string& effectName);
  static Ref<SceneObject> PlayPooledAutoTemplate(const std::string& path, Ref<SceneObject> parent,
                                                 Vector3 worldPosition, Vector3 localScale, Quaternion localRot,
                                                 Callback<void()> cb, float timer, const std::string& templateName);

  DictionaryOfStringAndListConfig DictConfigDifferent;
  DictionaryOfStringAndVector3 DictPositionDifferent;
  DictionaryOfStringAndVector3 DictRotationDifferent;

 protected:
  void OnWake() override;

 private:
  Vector3 _ownPosition;
  Vector3 _ownAngles;
};
