#pragma once
#include <memory>
#include <type_traits>
#include <utility>

#include "engine/core/Tracked.h"

namespace engine {

/// A shared_ptr that throws MissingObject instead of crashing if it is dereferenced while empty.
template <class T>
class Shared : public std::shared_ptr<T> {
 public:
  using std::shared_ptr<T>::shared_ptr;
  Shared() = default;
  Shared(std::shared_ptr<T> held) : std::shared_ptr<T>(std::move(held)) {}

  T* operator->() const {
    if (T* value = this->get()) [[likely]]
      return value;
    ThrowMissing();
  }
  std::add_lvalue_reference_t<T> operator*() const { return *operator->(); }

 private:
  [[noreturn, gnu::cold, gnu::noinline]] static void ThrowMissing() { throw MissingObject(); }
};

}  // namespace engine

template <class T>
struct std::hash<engine::Shared<T>> : std::hash<std::shared_ptr<T>> {};
