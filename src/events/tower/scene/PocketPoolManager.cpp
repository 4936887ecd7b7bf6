#include "events/tower/scene/PocketPoolManager.h"

void PocketPoolManager::InitPool(const std::string& poolName, Ref<SceneObject> prefab, int size,
                                 PoolInflationType type) {
  if (prefab && _poolDict.Add(poolName, {prefab, type})) Grow(poolName, *_poolDict.Find(poolName), size);
}

void PocketPoolManager::Grow(const std::string& poolName, Pool& pool, int count) {
  for (int made = 0; made < count; ++made, ++pool.made) {
    const auto object = pool.prefab->Copy(Object());
    object->SetActive(false);
    const auto marker = object->GetOrAdd<PocketPoolObject>();
    marker->poolName = poolName;
    marker->isPooled = true;
    pool.free.push_back(object);
  }
}

Ref<SceneObject> PocketPoolManager::GetObjectFromPool(const std::string& poolName, Ref<SceneObject> prefab,
                                                      bool autoActive, int autoCreate) {
  if (autoCreate > 0) InitPool(poolName, prefab, autoCreate, PoolInflationType::Increment);
  Pool* pool = _poolDict.Find(poolName);
  if (!pool) return nullptr;
  std::erase(pool->free, nullptr);  // remove objects that were destroyed after they had been returned to the pool
  if (pool->free.empty()) Grow(poolName, *pool, pool->type == PoolInflationType::Double ? std::max(1, pool->made) : 1);
  const auto object = pool->free.back();
  pool->free.pop_back();
  object->Get<PocketPoolObject>()->isPooled = false;
  if (autoActive) object->SetActive(true);
  return object;
}

void PocketPoolManager::ReturnObjectToPool(Ref<SceneObject> object) {
  const auto marker = object ? object->Get<PocketPoolObject>() : nullptr;
  Pool* pool = marker && !marker->isPooled ? _poolDict.Find(marker->poolName) : nullptr;
  if (!pool) return;
  marker->isPooled = true;
  object->SetActive(false);
  object->SetParent(Object(), Keep::Local);
  pool->free.push_back(object);
}

Ref<SceneObject> PocketPoolManagerEx::Spawn(Ref<PocketPoolManager> manager, const std::string& poolName,
                                            Ref<SceneObject> prefab) {
  return manager ? manager->GetObjectFromPool(poolName, prefab, true, 1) : nullptr;
}

void PocketPoolManagerEx::DeSpawn(Ref<PocketPoolManager> manager, Ref<SceneObject> object) {
  if (manager) manager->ReturnObjectToPool(object);
}

void PocketPoolManagerEx::DeSpawn(Ref<PocketPoolManager> manager, Ref<Transform> transform) {
  if (transform) DeSpawn(manager, transform->Object());
}
