#pragma once
#include <deque>

#include "framework/SimpleSingleton.h"

namespace MarlowFramework {

/// Base class of the objects in an ObjectPool. OnSpawn() is called when the object leaves the pool, OnDespawn() when it
/// returns.
class IObjectPoolCallbackHandler {
 public:
  virtual ~IObjectPoolCallbackHandler() = default;
  virtual void OnSpawn() {}
  virtual void OnDespawn() {}
};

/// The unused objects of one type. The object that has been unused longest is reused first.
class SingleTypeObjectPool {
 public:
  template <class T>
  std::unique_ptr<T> Alloc() {
    std::unique_ptr<T> object;
    if (_cachedObjects.empty()) {
      object = std::make_unique<T>();
    } else {
      object.reset(static_cast<T*>(_cachedObjects.front().release()));
      _cachedObjects.pop_front();
    }
    object->OnSpawn();
    return object;
  }
  void Recycle(std::unique_ptr<IObjectPoolCallbackHandler> instance);
  void Clear();

 private:
  std::deque<std::unique_ptr<IObjectPoolCallbackHandler>> _cachedObjects;
};

/// Reuses plain objects instead of creating new ones. Each class has its own pool. Objects are passed as unique_ptr, so
/// an object can't be returned twice.
class ObjectPool : public SimpleSingleton<ObjectPool> {
 public:
  template <class T>
  std::unique_ptr<T> Alloc() {
    return PoolOf(typeid(T)).template Alloc<T>();
  }
  void Recycle(std::unique_ptr<IObjectPoolCallbackHandler> instance);
  void Clear();

 private:
  SingleTypeObjectPool& PoolOf(const std::type_info& type);

  Table<const std::type_info*, std::unique_ptr<SingleTypeObjectPool>> _cachedObjects;
};

}  // namespace MarlowFramework
