#pragma once
#include <memory>

#include "engine/core/types/TypeInfo.h"

namespace engine {

/// A value that needs only the memory of a pointer while it is equal to its type's default. A level has thousands of
/// particle systems, each with room for 90 curves, and most of these are never set. Prefabs and scripts see a Boxed as
/// an optional value.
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
    type.SetKindAndName(Kind::Optional, TypeOf<T>().name + "?");
    type.optional = &Optional;
  }
};

}  // namespace engine
