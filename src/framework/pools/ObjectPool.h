#pragma once
#include <deque>

#include "framework/SimpleSingleton.h"

namespace MarlowFramework {

/// Base of what an ObjectPool keeps; it hears when it is handed out and back.
class IObjectPoolCallbackHandler {
 public:
  virtual ~IObjectPoolCallbackHandler() = default;
  virtual void OnSpawn() {}
  virtual void OnDespawn() {}
};

/// The free objects of one type, the longest free one first.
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

/// Plain objects that are used again instead of made anew, by their exact type. Who holds one owns it, so nothing can
/// be handed back twice.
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
