#pragma once
#include "engine/core/types/TypeInfo.h"

namespace engine {

/// What an operation always gives, so that nobody asks whether it is there. It costs no more than a plain pointer; a
/// script that takes the operation's place has to give one, too.
template <class T>
class Always {
 public:
  static constexpr bool IsNeverNone = true;
  Always() = default;  // until that script has answered
  Always(T* to) : _at(to) {}
  T* Get() const { return _at; }
  operator T*() const { return _at; }
  T* operator->() const { return _at; }
  T& operator*() const { return *_at; }

 private:
  T* _at = nullptr;
};

template <class T>
struct describe::Describe<Always<T>> : DescribeHolder<Always<T>, T, Hold::Pointer> {};

}  // namespace engine
