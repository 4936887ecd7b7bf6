#pragma once
#include "framework/SimpleSingleton.h"

class PoolBossEx;

/// A pool set that is loaded after a level has begun.
struct PoolConfig {
  std::string poolName;  // its template is "Pool/" + poolName
  float delay = 0;       // seconds until the next one
};

/// Knows the tagged pool sets of the puzzle scene, and which of them holds what.
class PoolManager : public SimpleSingleton<PoolManager> {
 public:
  using SimpleSingleton::Init;
  /// Makes the pool set of a template, unless one with its tag is there.
  static void Init(Ref<PoolBossEx> prefab);
  /// Loads them one after the other. What is asked for earlier is loaded at once.
  static Routine LoadUnImportantPoolInternal(std::vector<PoolConfig> poolNames, float startCD);
  static void PrepareWantedInstanceOneStep();
  // These two destroy nothing: pool sets go with their scene.
  static void RemovePool(Ref<SceneObject> prefab);
  static void Clear();

  /// It stands below its pool set. None, with a warning, for an unknown name and at the limit.
  static Ref<SceneObject> Spawn(const std::string& name, Vector3 position, Quaternion rotation = {});
  /// False when it belongs to no pool.
  static bool Despawn(Ref<SceneObject> object);
  static void DespawnAll();

  static bool HavePoolBossWithTag(const std::string& tag);
  static Ref<PoolBossEx> GetPoolBossWithTag(const std::string& tag);
  /// The first one counts.
  static void SetObjectBelonging(const std::string& objectName, const std::string& tag);
  static std::optional<std::string> GetObjectBelonging(const std::string& objectName);
  static std::string GetPrefabName(Ref<SceneObject> object);

 private:
  /// Good until the next pool set is made.
  const std::string* TagOf(std::string_view objectName);
  Ref<PoolBossEx> PoolBossOf(std::string_view objectName);
  void LoadNextPending();

  Table<std::string, Ref<PoolBossEx>> dictionaryOfPool;
  Table<std::string, std::string> dictionaryOfObjectBelonging;
  std::vector<PoolConfig> pendingUmimportantPools;
  Table<std::string, Asset<PoolBossEx>> _persistantPool;
};
