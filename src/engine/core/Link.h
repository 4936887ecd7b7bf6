#pragma once
#include "engine/core/Tracked.h"
#include "engine/core/types/TypeInfo.h"

namespace engine {

/// A pointer that may be null. Dereferencing null throws MissingObject instead of crashing, because a script may call
/// functions too early, before their objects exist. Doesn't notice if the object is destroyed; use Ref for that.
template <class T>
class Link {
 public:
  Link(T* to = nullptr) : _pointer(to) {}
  T* Get() const { return _pointer; }
  operator T*() const { return _pointer; }
  T* operator->() const {
    if (_pointer) [[likely]]
      return _pointer;
    throw MissingObject();
  }
  T& operator*() const { return *operator->(); }

 private:
  T* _pointer;
};

template <class T>
struct describe::Describe<Link<T>> : DescribeSmartPointer<Link<T>, T, Ownership::Pointer> {};

}  // namespace engine
