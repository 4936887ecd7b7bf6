#pragma once
#include <memory>
#include <utility>

#include "engine/core/Tracked.h"

namespace engine {

/// Reference-counted handle to a texture, template, data asset or other shared object. The last handle frees the
/// object. If code destroys the object earlier, all its handles become null.
template <class T>
class Asset {
 public:
  using Target = T;
  Asset() = default;
  Asset(std::nullptr_t) {}
  explicit Asset(std::shared_ptr<T> held) : _held(std::move(held)) {}
  template <class U>
    requires std::is_convertible_v<U*, T*>
  Asset(const Asset<U>& other) : _held(other.Held()) {}
  template <class... A>
  static Asset Make(A&&... arguments) {
    return Asset(std::make_shared<T>(std::forward<A>(arguments)...));
  }

  T* Get() const { return _held && !_held->IsDestroyed() ? _held.get() : nullptr; }
  T* operator->() const { return ToRef().operator->(); }
  T& operator*() const { return *ToRef(); }
  explicit operator bool() const { return Get(); }
  operator Ref<T>() const { return ToRef(); }
  template <class U>
  Asset<U> As() const {
    return Asset<U>(std::dynamic_pointer_cast<U>(_held));
  }
  const std::shared_ptr<T>& Held() const { return _held; }

  friend bool operator==(const Asset& a, const Asset& b) { return a.Get() == b.Get(); }
  friend bool operator==(const Asset& a, std::nullptr_t) { return !a.Get(); }

 private:
  Ref<T> ToRef() const { return Ref<T>(_held.get()); }
  std::shared_ptr<T> _held;
};

}  // namespace engine
