#pragma once
#include "engine/core/Link.h"

/// The settings of one pool.
struct PoolBossItem {
  Ref<SceneObject> prefabTransform;
  int instancesToPreload = 1;  // negative: create no pool
  int instancesWant = 1;       // create clones up to this number in idle frames
  bool logMessages = false;
  bool allowInstantiateMore = false;  // allow more clones than itemHardLimit
  int itemHardLimit = 10;
};

/// A pool: all clones of one prefab.
struct PoolItemInstanceList {
  bool LogMessages = false;
  bool AllowInstantiateMore = true;
  std::optional<int> ItemHardLimit;  // nullopt if the pool was created on first use
  Ref<SceneObject> SourceTrans;
  std::vector<Ref<SceneObject>> SpawnedClones;
  std::vector<Ref<SceneObject>> DespawnedClones;
};

/// A group of pools, one for each prefab. A clone is named "Prefab (Clone 3)" and finds its pool by that name. Clones
/// receive the message "OnSpawned" after they were placed, and "OnDespawned" before they return to the pool. A function
/// that fails logs a warning and returns null.
class PoolBossWorker {
 public:
  static constexpr const char* SpawnedMessageName = "OnSpawned";
  static constexpr const char* DespawnedMessageName = "OnDespawned";
  static constexpr const char* NotInitError =
      "Pool Boss has not initialized yet (it does so on waking) and is not ready to be used.";

  /// `parent` is the parent of all unused clones. The caller owns `items`, which must outlive this object. If softLimit
  /// is true, a clone that returns to a full pool is destroyed.
  void InitConfig(Ref<SceneObject> parent, std::vector<PoolBossItem>* items, bool logsAll, bool isExpanded,
                  bool addsMissing, bool softLimit);
  /// Creates all pools. Also call this to create them again after `items` has changed.
  void InitOnAwake();
  bool InitReady() const;
  /// Destroys all clones, including those in use.
  void UnloadAll();
  /// Creates clones until the pool has `instancesWant` of them. Returns how many it has created.
  int PrepareWantedInstance(int itemIndex);

  Ref<SceneObject> Spawn(std::string_view itemName, Vector3 position, Quaternion rotation, Ref<SceneObject> parent);
  Ref<SceneObject> Spawn(Ref<SceneObject> prefab, Vector3 position, Quaternion rotation, Ref<SceneObject> parent);
  Ref<SceneObject> SpawnInPool(std::string_view itemName, Vector3 position, Quaternion rotation = {});
  Ref<SceneObject> SpawnInPool(Ref<SceneObject> prefab, Vector3 position, Quaternion rotation = {});
  /// Takes a clone from its pool, and gives it no parent.
  Ref<SceneObject> SpawnOutsidePool(std::string_view itemName, Vector3 position, Quaternion rotation = {});
  Ref<SceneObject> SpawnOutsidePool(Ref<SceneObject> prefab, Vector3 position, Quaternion rotation = {});
  /// Returns the clone to its pool. Does nothing if the clone is already there.
  void Despawn(Ref<SceneObject> clone);
  void DespawnAllOfPrefab(Ref<SceneObject> prefab);
  void DespawnAllPrefabs();

  Shared<PoolItemInstanceList> PoolItemInfoByName(std::string_view name) const;
  const Table<std::string, Shared<PoolItemInstanceList>>& GetPrefabsInPool() const { return PoolItemsByName; }
  bool PrefabIsInPool(Ref<SceneObject> object) const;
  bool PrefabIsInPool(std::string_view name) const;
  /// Returns the number of pools, or -1 before they are created.
  int PrefabCount() const;
  /// Returns the number of clones, used and unused. First removes destroyed clones from the lists.
  static int NumberOfClones(PoolItemInstanceList& list);
  /// Returns the object's name up to " (". The result is a view of the name, not a copy.
  static std::string_view GetPrefabName(Ref<SceneObject> object);
  /// Changes the parent, but keeps the object's position in the world.
  static void SetParent(Ref<SceneObject> object, Ref<SceneObject> parent);

 private:
  bool IsReadyOrWarn() const;
  bool Logs(const PoolItemInstanceList& pool) const;
  Ref<SceneObject> TakeOrCreateClone(PoolItemInstanceList& pool, std::string_view itemName, Vector3 position);
  void DespawnAllOf(PoolItemInstanceList& pool, std::string_view name);
  void AddClones(PoolItemInstanceList& pool, int count);
  Ref<SceneObject> InstantiateForPool(Ref<SceneObject> prefab, int number, Vector3 position);
  /// Returns the prefab from a content update that replaces this one, or null.
  Ref<SceneObject> LoadPatchedPrefab(Ref<SceneObject> prefab);
  Shared<PoolItemInstanceList> CreateMissingPoolItem(Ref<SceneObject> prefab, std::string_view name);

  Table<std::string, Shared<PoolItemInstanceList>> PoolItemsByName;  // shared, because a callback may remove a pool
  Table<std::string, Asset<SceneObject>> PoolPrefabsPatch;
  bool _isReady = false;
  Ref<SceneObject> Trans;
  Link<std::vector<PoolBossItem>> poolItems;
  bool logMessages = false;
  bool autoAddMissingPoolItems = false;
  bool fallbackToSolfLimit = true;
};
