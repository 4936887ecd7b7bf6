#pragma once
#include "engine/core/objects/Component.h"
#include "engine/core/objects/SceneObject.h"

/// Base class of components that exist once and are placed in a scene file. Instance() returns null if no loaded scene
/// contains one.
template <class T>
class RuntimeSingleton : public Component {
 public:
  PROPERTY static Ref<T> Instance() {
    if (!_instance) _instance = FindFirstExact<T>();
    return _instance;
  }

 protected:
  void OnWake() override {
    if (!_instance) _instance = Ref<T>(static_cast<T*>(this));
  }
  void OnDestroyed() override { _instance = nullptr; }

 private:
  static inline Ref<T> _instance;
};
