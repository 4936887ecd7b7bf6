#pragma once
#include "engine/core/types/TypeInfo.h"

/// One of a class's operations by its name and parameters, as "Grow(int)".
inline const OperationInfo& Find(const std::vector<OperationInfo>& operations, std::string_view wanted) {
  for (const OperationInfo& operation : operations)
    if (std::string(operation.name).append(operation.signature) == wanted) return operation;
  throw std::out_of_range(std::string(wanted));
}

/// Calls it as scripts do, through pointers to the arguments and to room for the result.
template <class R, class... A>
R Call(OperationInfo::Thunk thunk, void* self, A... arguments) {
  void* values[] = {&arguments..., nullptr};
  if constexpr (std::is_void_v<R>) {
    thunk(self, values, nullptr);
  } else {
    alignas(R) std::byte room[sizeof(R)];
    thunk(self, values, room);
    R result = std::move(*reinterpret_cast<R*>(room));
    reinterpret_cast<R*>(room)->~R();
    return result;
  }
}
