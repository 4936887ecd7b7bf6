#pragma once
#include "framework/SimpleSingleton.h"

class PoolBossEx;

/// A group of pools that is loaded after the level has started.
struct PoolConfig {
  std::string poolName;  // name of the prefab in "Pool/"
  /// Seconds to wait before the next group is created. Only used if this group's prefab is already in memory.
  float delay = 0;
};

/// Finds the groups of pools of the puzzle scene by their tags, and knows which group contains which object.
class PoolManager : public SimpleSingleton<PoolManager> {
 public:
  using SimpleSingleton::Init;
  /// Creates the group of pools from its prefab, unless a group with the same tag exists.
  static void Init(Ref<PoolBossEx> prefab);
  /// Waits startCD seconds, then loads the groups one after the other. If an object is needed earlier, its group is
  /// loaded immediately.
  static Routine LoadUnImportantPoolInternal(std::vector<PoolConfig> poolNames, float startCD);
  static void PrepareWantedInstanceOneStep();
  // RemovePool() and Clear() only remove entries from the lists of this manager. The pools are destroyed together with
  // their scene.
  static void RemovePool(Ref<SceneObject> prefab);
  static void Clear();

  /// The new object is a child of its PoolBossEx. Returns null and logs a warning if the name is unknown or the pool
  /// has reached its limit.
  static Ref<SceneObject> Spawn(const std::string& name, Vector3 position, Quaternion rotation = {});
  /// Returns the object to its pool. The result is false if the object belongs to no pool.
  static bool Despawn(Ref<SceneObject> object);
  static void DespawnAll();

  static bool HavePoolBossWithTag(const std::string& tag);
  static Ref<PoolBossEx> GetPoolBossWithTag(const std::string& tag);
  /// Stores which group of pools contains an object. Only the first call for an object has an effect.
  static void SetObjectBelonging(const std::string& objectName, const std::string& tag);
  /// Returns the tag of the group that contains the object. Loads pending groups until the object is found.
  static std::optional<std::string> GetObjectBelonging(const std::string& objectName);
  static std::string GetPrefabName(Ref<SceneObject> object);

 private:
  /// Returns the tag of the group that contains the object, or null. The result is valid until the next group of pools
  /// is created.
  const std::string* FindTagAndLoadPools(std::string_view objectName);
  Ref<PoolBossEx> PoolBossOf(std::string_view objectName);
  void LoadNextPendingPool();

  Table<std::string, Ref<PoolBossEx>> dictionaryOfPool;
  Table<std::string, std::string> dictionaryOfObjectBelonging;
  std::vector<PoolConfig> pendingUmimportantPools;
  Table<std::string, Asset<PoolBossEx>> _persistantPool;
};
