#pragma once
#include <string_view>

#include "engine/core/types/TypeInfo.h"

namespace engine {

/// An operation found by name, with the part of the object that it belongs to.
struct BoundOperation {
  const OperationInfo* operation = nullptr;
  void* self = nullptr;

  explicit operator bool() const { return operation; }
  /// The most derived version. Its result is dropped.
  void Run(void* const* arguments = nullptr) const;

  /// The first that fits, the derived class's own ones first.
  template <class F>
  static BoundOperation Find(const TypeInfo& type, void* object, std::string_view name, const F& fits) {
    for (const OperationInfo& operation : type.Class().operations)
      if (operation.name == name && fits(operation)) return {&operation, object};
    for (const BaseInfo& base : type.Class().bases)
      if (BoundOperation found = Find(base.type(), base.up(object), name, fits)) return found;
    return {};
  }
  /// Calls a hook that the class may have, with a border.
  static void Tell(const TypeInfo& type, void* object, std::string_view hook);
  static BoundOperation WithoutArguments(const TypeInfo& type, void* object, std::string_view name) {
    return Find(type, object, name, [](const OperationInfo& operation) { return operation.parameters.empty(); });
  }
};

}  // namespace engine
