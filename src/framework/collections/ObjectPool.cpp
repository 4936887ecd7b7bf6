#include "framework/collections/ObjectPool.h"

namespace MarlowFramework {

void SingleTypeObjectPool::Recycle(std::unique_ptr<IObjectPoolCallbackHandler> instance) {
  instance->OnDespawn();
  _cachedObjects.push_back(std::move(instance));
}

void SingleTypeObjectPool::Clear() { _cachedObjects.clear(); }

void ObjectPool::Recycle(std::unique_ptr<IObjectPoolCallbackHandler> instance) {
  if (!instance) return;
  IObjectPoolCallbackHandler& object = *instance;
  PoolOf(typeid(object)).Recycle(std::move(instance));
}

SingleTypeObjectPool& ObjectPool::PoolOf(const std::type_info& type) {
  std::unique_ptr<SingleTypeObjectPool>& pool = _cachedObjects[&type];
  if (!pool) pool = std::make_unique<SingleTypeObjectPool>();
  return *pool;
}

void ObjectPool::Clear() { _cachedObjects.Clear(); }

}  // namespace MarlowFramework
