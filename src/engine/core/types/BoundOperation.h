#pragma once
#include <string_view>

#include "engine/core/types/TypeInfo.h"

namespace engine {

/// A member function that was found by name, with the object to call it on.
struct BoundOperation {
  const OperationInfo* operation = nullptr;
  void* self = nullptr;

  explicit operator bool() const { return operation; }
  /// Calls the function, or its override in a derived class. Ignores the result.
  void Run(void* const* arguments = nullptr) const;

  /// Returns the first function with this name for which `fits` returns true. Searches the class itself first, then its
  /// base classes.
  template <class F>
  static BoundOperation Find(const TypeInfo& type, void* object, std::string_view name, const F& fits) {
    for (const OperationInfo& operation : type.Class().operations)
      if (operation.name == name && fits(operation)) return {&operation, object};
    for (const BaseInfo& base : type.Class().bases)
      if (BoundOperation found = Find(base.type(), base.up(object), name, fits)) return found;
    return {};
  }
  /// Calls the function named `hook` if the class has one. Catches and logs its exceptions.
  static void CallHook(const TypeInfo& type, void* object, std::string_view hook);
  static BoundOperation FindWithoutParameters(const TypeInfo& type, void* object, std::string_view name) {
    return Find(type, object, name, [](const OperationInfo& operation) { return operation.parameters.empty(); });
  }
};

}  // namespace engine
