#pragma once
#include "framework/pools/PoolBossWorker.h"

/// A pool set of the puzzle scene: the root of a template below "Pool/". PoolManager makes it and finds it by its tag.
/// Its limits are soft too: what comes back to a full pool is destroyed.
class PoolBossEx : public Component {
 public:
  void InitOnAwake();
  bool InitReady() const;
  const std::string& GetTag() const { return tag; }
  /// For a frame in which nothing moves: tops items up until about prepareCountOneStep clones are made.
  void PrepareWantedInstanceOneStep();

  Ref<SceneObject> Spawn(const std::string& itemName, Vector3 position, Quaternion rotation, Ref<SceneObject> parent);
  Ref<SceneObject> Spawn(Ref<SceneObject> prefab, Vector3 position, Quaternion rotation, Ref<SceneObject> parent);
  Ref<SceneObject> SpawnInPool(const std::string& itemName, Vector3 position, Quaternion rotation = {});
  Ref<SceneObject> SpawnInPool(Ref<SceneObject> prefab, Vector3 position, Quaternion rotation = {});
  Ref<SceneObject> SpawnOutsidePool(const std::string& itemName, Vector3 position, Quaternion rotation = {});
  Ref<SceneObject> SpawnOutsidePool(Ref<SceneObject> prefab, Vector3 position, Quaternion rotation = {});
  void Despawn(Ref<SceneObject> clone);
  void DespawnAllOfPrefab(Ref<SceneObject> prefab);
  void DespawnAllPrefabs();
  void UnloadAll();
  Shared<PoolItemInstanceList> PoolItemInfoByName(const std::string& name) const;
  bool PrefabIsInPool(Ref<SceneObject> object) const;
  int PrefabCount() const;

  std::vector<PoolBossItem> poolItems;
  bool logMessages = false;
  bool autoAddMissingPoolItems = false;
  bool NeedPrepareCount = false;
  int prepareCountOneStep = 2;
  std::string tag;

 private:
  PoolBossWorker _worker;
  int _prepareingCountItemIndex = 0;
};
