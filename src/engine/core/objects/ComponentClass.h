#pragma once
#include <array>
#include <cstddef>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/types/TypeInfo.h"

namespace engine {

class Component;

/// Data that is the same for all components of a class, so it is only calculated once.
class ComponentClass {
 public:
  static const ComponentClass& Of(const TypeInfo& type);

  const TypeInfo& Type() const { return *_type; }
  int Number() const { return _number; }  // 0 for the first class that was used, then 1, and so on
  uint16_t StepMask() const { return _steps; }
  int FrameOrder() const { return _frameOrder; }
  /// Returns a name such as "Badge.OnFrame", for error messages.
  std::string_view StepName(int step) const { return _stepNames[step]; }

 private:
  explicit ComponentClass(const TypeInfo& type, int number);

  const TypeInfo* _type;
  int _number;
  uint16_t _steps;
  int _frameOrder;
  std::array<std::string, 12> _stepNames;
};

/// Casts components to another class or an interface. Faster than dynamic_cast, because it stores the offset from the
/// component's address to the result for each class of components.
class ComponentCast {
 public:
  using Cast = void* (*)(Component*);
  explicit ComponentCast(Cast cast) : _cast(cast) {}
  /// Returns the component as a pointer to the wanted class. Returns null if the component is not of that class.
  void* operator()(Component* component);

 private:
  static constexpr ptrdiff_t Unasked = PTRDIFF_MIN, Never = PTRDIFF_MAX;
  Cast _cast;
  /// Offsets in bytes from a component to the result of the cast. The index is ComponentClass::Number().
  std::vector<ptrdiff_t> _distances;
};

template <class T>
ComponentCast& CastTo() {
  static ComponentCast cast([](Component* component) -> void* { return dynamic_cast<T*>(component); });
  return cast;
}
/// Like CastTo(), but returns null for classes that are derived from T.
template <class T>
ComponentCast& CastToExactly() {
  static ComponentCast cast([](Component* component) -> void* {
    return typeid(*component) == typeid(T) ? static_cast<T*>(component) : nullptr;
  });
  return cast;
}

}  // namespace engine
