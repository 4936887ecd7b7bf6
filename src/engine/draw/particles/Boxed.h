#pragma once
#include <memory>

#include "engine/core/types/TypeInfo.h"

namespace engine {

/// A value that is seldom other than its default, and takes only a pointer's room until then: a level keeps thousands
/// of particle systems, each with places for ninety curves. Content and scripts see an optional one.
template <class T>
class Boxed {
 public:
  Boxed() = default;
  Boxed(T value) {
    if (value != None) _value = std::make_unique<T>(std::move(value));
  }
  Boxed(const Boxed& other) : Boxed(*other) {}
  Boxed(Boxed&&) = default;
  Boxed& operator=(const Boxed& other) { return *this = Boxed(other); }
  Boxed& operator=(Boxed&&) = default;

  const T& operator*() const { return _value ? *_value : None; }
  const T* operator->() const { return &**this; }
  bool operator==(const Boxed& other) const { return **this == *other; }

 private:
  friend struct describe::Describe<Boxed>;
  static inline const T None;
  std::unique_ptr<T> _value;
};

template <class T>
struct describe::Describe<Boxed<T>> {
  static void* Get(const void* at) { return As<Boxed<T>>(at)._value.get(); }
  static void* Make(void* at) {
    if (!Get(at)) As<Boxed<T>>(at)._value = std::make_unique<T>();
    return Get(at);
  }
  static void Reset(void* at) { As<Boxed<T>>(at) = {}; }
  static void Fill(TypeInfo& type) {
    static constexpr OptionalInfo Optional{&TypeOf<T>, &Get, &Make, &Reset};
    type.Define(Kind::Optional, TypeOf<T>().name + "?");
    type.optional = &Optional;
  }
};

}  // namespace engine
