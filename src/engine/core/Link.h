#pragma once
#include "engine/core/Tracked.h"
#include "engine/core/types/TypeInfo.h"

namespace engine {

/// A field that points to something without an identity, or to nothing yet. Using an empty one ends the step, as with
/// Ref: scripts call operations at times when the game does not.
template <class T>
class Link {
 public:
  Link(T* to = nullptr) : _at(to) {}
  T* Get() const { return _at; }
  operator T*() const { return _at; }
  T* operator->() const {
    if (_at) [[likely]]
      return _at;
    throw MissingObject();
  }
  T& operator*() const { return *operator->(); }

 private:
  T* _at;
};

template <class T>
struct describe::Describe<Link<T>> : DescribeHolder<Link<T>, T, Hold::Pointer> {};

}  // namespace engine
