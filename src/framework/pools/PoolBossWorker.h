#pragma once
#include "engine/core/Link.h"

/// One line of a pool set's list.
struct PoolBossItem {
  Ref<SceneObject> prefabTransform;
  int instancesToPreload = 1;  // below 0: no pool
  int instancesWant = 1;       // what idle frames top it up to
  bool logMessages = false;
  bool allowInstantiateMore = false;  // past the limit
  int itemHardLimit = 10;
};

/// The clones of one template.
struct PoolItemInstanceList {
  bool LogMessages = false;
  bool AllowInstantiateMore = true;
  std::optional<int> ItemHardLimit;  // none for a pool that was made on first use
  Ref<SceneObject> SourceTrans;
  std::vector<Ref<SceneObject>> SpawnedClones;
  std::vector<Ref<SceneObject>> DespawnedClones;
};

/// The pools of one set of templates. A clone is called "Template (Clone 3)" and finds its pool by that name. It hears
/// "OnSpawned" when it stands in its place, and "OnDespawned" before it leaves. What fails gives none and a warning.
class PoolBossWorker {
 public:
  static constexpr const char* SpawnedMessageName = "OnSpawned";
  static constexpr const char* DespawnedMessageName = "OnDespawned";
  static constexpr const char* NotInitError =
      "Pool Boss has not initialized yet (it does so on waking) and is not ready to be used.";

  /// Free clones lie below the parent. The list stays the caller's. With the soft limit, a clone that comes back to a
  /// full pool is destroyed.
  void InitConfig(Ref<SceneObject> parent, std::vector<PoolBossItem>* items, bool logsAll, bool isExpanded,
                  bool addsMissing, bool softLimit);
  /// Makes the pools anew.
  void InitOnAwake();
  bool InitReady() const;
  /// Destroys the clones that are handed out, too.
  void UnloadAll();
  /// Tops one item up, whole; tells how many clones that took.
  int PrepareWantedInstance(int itemIndex);

  Ref<SceneObject> Spawn(std::string_view itemName, Vector3 position, Quaternion rotation, Ref<SceneObject> parent);
  Ref<SceneObject> Spawn(Ref<SceneObject> prefab, Vector3 position, Quaternion rotation, Ref<SceneObject> parent);
  Ref<SceneObject> SpawnInPool(std::string_view itemName, Vector3 position, Quaternion rotation = {});
  Ref<SceneObject> SpawnInPool(Ref<SceneObject> prefab, Vector3 position, Quaternion rotation = {});
  Ref<SceneObject> SpawnOutsidePool(std::string_view itemName, Vector3 position, Quaternion rotation = {});
  Ref<SceneObject> SpawnOutsidePool(Ref<SceneObject> prefab, Vector3 position, Quaternion rotation = {});
  /// One that is free already stays as it is.
  void Despawn(Ref<SceneObject> clone);
  void DespawnAllOfPrefab(Ref<SceneObject> prefab);
  void DespawnAllPrefabs();

  Shared<PoolItemInstanceList> PoolItemInfoByName(std::string_view name) const;
  const Table<std::string, Shared<PoolItemInstanceList>>& GetPrefabsInPool() const { return PoolItemsByName; }
  bool PrefabIsInPool(Ref<SceneObject> object) const;
  bool PrefabIsInPool(std::string_view name) const;
  /// -1 before it is ready.
  int PrefabCount() const;
  /// Free and handed out; what somebody has destroyed is dropped first.
  static int NumberOfClones(PoolItemInstanceList& list);
  /// Its name up to " ("; a view of that name.
  static std::string_view GetPrefabName(Ref<SceneObject> object);
  /// It stays where it is in the world.
  static void SetParent(Ref<SceneObject> object, Ref<SceneObject> parent);

 private:
  bool IsReadyOrWarn() const;
  bool Logs(const PoolItemInstanceList& pool) const;
  Ref<SceneObject> TakeFreeClone(PoolItemInstanceList& pool, std::string_view itemName, Vector3 position);
  void DespawnAllOf(PoolItemInstanceList& pool, std::string_view name);
  void AddClones(PoolItemInstanceList& pool, int count);
  Ref<SceneObject> InstantiateForPool(Ref<SceneObject> prefab, int number, Vector3 position);
  /// The template that a content update brings in this one's place, if any.
  Ref<SceneObject> ReplacementOf(Ref<SceneObject> prefab);
  Shared<PoolItemInstanceList> CreateMissingPoolItem(Ref<SceneObject> prefab, std::string_view name);

  Table<std::string, Shared<PoolItemInstanceList>> PoolItemsByName;  // shared: a clone that is notified may call back
  Table<std::string, Asset<SceneObject>> PoolPrefabsPatch;
  bool _isReady = false;
  Ref<SceneObject> Trans;
  Link<std::vector<PoolBossItem>> poolItems;
  bool logMessages = false;
  bool autoAddMissingPoolItems = false;
  bool fallbackToSolfLimit = true;
};
