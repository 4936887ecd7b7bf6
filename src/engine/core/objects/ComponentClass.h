#pragma once
#include <array>
#include <cstddef>
#include <string>
#include <string_view>
#include <vector>

#include "engine/core/types/TypeInfo.h"

namespace engine {

class Component;

/// What is worked out once for each class of components.
class ComponentClass {
 public:
  static const ComponentClass& Of(const TypeInfo& type);

  const TypeInfo& Type() const { return *_type; }
  int Number() const { return _number; }  // from 0, in order of first use
  uint16_t Overrides() const { return _steps; }
  int FrameOrder() const { return _frameOrder; }
  /// "Badge.OnFrame", for the border.
  std::string_view StepName(int step) const { return _stepNames[step]; }

 private:
  explicit ComponentClass(const TypeInfo& type, int number);

  const TypeInfo* _type;
  int _number;
  uint16_t _steps;
  int _frameOrder;
  std::array<std::string, 12> _stepNames;
};

/// Sees components as another class. How far the two lie apart is learnt once for each class of components.
class ComponentCast {
 public:
  using Cast = void* (*)(Component*);
  explicit ComponentCast(Cast cast) : _cast(cast) {}
  /// None when it is no such thing.
  void* operator()(Component* component);

 private:
  static constexpr ptrdiff_t Unasked = PTRDIFF_MIN, Never = PTRDIFF_MAX;
  Cast _cast;
  std::vector<ptrdiff_t> _distances;  // by the class's number
};

template <class T>
ComponentCast& CastTo() {
  static ComponentCast cast([](Component* component) -> void* { return dynamic_cast<T*>(component); });
  return cast;
}
/// Not what is derived from it.
template <class T>
ComponentCast& CastToExactly() {
  static ComponentCast cast([](Component* component) -> void* {
    return typeid(*component) == typeid(T) ? static_cast<T*>(component) : nullptr;
  });
  return cast;
}

}  // namespace engine
